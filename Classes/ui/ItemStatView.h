#pragma once

#include "stats/StatContainer.h"

/// The stats that a piece of equipment or an artifact would have, for display. All calls fill the same container: read it at once.
class ItemStatView {
public:
    static StatContainer* getStatContainer(const DB::Struct::Item::BasicData* row);  ///< of a new one; empty for null
    static StatContainer* getStatContainer(STAT::Category category, int id, int statGroup, int grade, int buildUp);
};
