#pragma once

#include "foundation/FloatsInteger.h"

#include <map>
#include <string>
#include <vector>

class StatContainer;
namespace engine {
class ScrollView;
}

// What the panels that sum up stats have in common.
namespace stats {

using Sums = std::map<int, FloatsInteger>;  ///< by stat type, with its hundreds

void add(Sums& sums, const StatContainer& container);
Sums ofParty(bool withPassives);  ///< what the artifacts give, and the party's passives

struct Line {
    int statType;
    FloatsInteger value;
    std::string name;
};

std::string nameOf(int statType);
std::vector<Line> linesOf(const Sums& sums);
void show(engine::ScrollView* list, int columns, float rowHeight, const std::vector<Line>& lines);

}  // namespace stats
