#pragma once

#include "items/data/ItemData.h"

/// Which pieces an automatic build-up raises, and which ones it uses up for that. A piece can only use up others of its kind.
namespace AutoBuildup {

using Pieces = std::vector<DB::Struct::Item::UserData*>;

struct Plan {
    Pieces targets;
    Pieces materials;

    bool isWorthSending() const { return !targets.empty() && materials.size() >= targets.size(); }
};

/// Pieces that are worn or already built up come first. As few fresh pieces as possible are raised with the rest.
Plan plan(const Pieces& owned);

/// One level for one piece.
struct Step {
    int targetId;
    int materialId;
};

/// Fills up one target after another, as long as there are materials of its kind.
std::vector<Step> steps(const Pieces& targets, const Pieces& materials);

}  // namespace AutoBuildup
