#pragma once

#include "foundation/FloatsInteger.h"

#include <map>
#include <string>
#include <vector>

class StatContainer;
namespace engine {
class ScrollView;
}

// Shared by the panels that show totals of stats.
namespace stats {

using Sums = std::map<int, FloatsInteger>;  ///< by stat type, including the hundreds

void add(Sums& sums, const StatContainer& container);
Sums ofParty(bool withPassives);  ///< from the artifacts and, if wanted, the party's passives

struct Line {
    int statType;
    FloatsInteger value;
    std::string name;
};

std::string nameOf(int statType);
std::vector<Line> linesOf(const Sums& sums);
void show(engine::ScrollView* list, int columns, float rowHeight, const std::vector<Line>& lines);

}  // namespace stats
