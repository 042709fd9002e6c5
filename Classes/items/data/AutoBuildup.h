#pragma once

#include "items/data/ItemData.h"

/// Which pieces an automatic build-up raises, and which it uses up for them. Only pieces of one kind serve each other.
namespace AutoBuildup {

using Pieces = std::vector<DB::Struct::Item::UserData*>;

struct Plan {
    Pieces targets;
    Pieces materials;

    bool isWorthSending() const { return !targets.empty() && materials.size() >= targets.size(); }
};

/// What is worn or built up already comes first. Of the fresh pieces left over, as few as possible take in the others.
Plan plan(const Pieces& owned);

/// One level for one piece.
struct Step {
    int targetId;
    int materialId;
};

/// Fills each target up in turn, for as long as the materials of its kind last.
std::vector<Step> steps(const Pieces& targets, const Pieces& materials);

}  // namespace AutoBuildup
