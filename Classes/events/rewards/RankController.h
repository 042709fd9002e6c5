#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <vector>

namespace DB::Struct::Rank {
struct EventData {
    int Id = 0;
};
}  // namespace DB::Struct::Rank

/// The rank events, and the player's place in them.
class RankController : public Singleton<RankController> {
public:
    std::vector<DB::Struct::Rank::EventData*> getRankEventList() const  ///< by their ids
    {
        PENDING("the ranking table");
        return {};
    }
};
