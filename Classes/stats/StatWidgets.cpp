/*
 * Adds up the stats of containers and shows the totals as rows in a scroll view. The data goes
 * from containers into Sums, through linesOf(), which adds the names, and on to show(), which
 * builds a StatSlot for each line. As Sums is sorted by type, so are the lines made from it.
 */
#include "stats/StatWidgets.h"

#include "engine/ui/ScrollView.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/Screen.h"

using namespace engine;
using STAT::Category;

namespace {

constexpr float kOneLine = 40;  // a long name is shrunk, never wrapped

}  // namespace

namespace stats {

void add(Sums& sums, const StatContainer& container)
{
    // A type that is not in the sums yet starts at zero, so several containers can be added one
    // after another.
    for (const StatClass* stat : container.getStatList()) sums[stat->getStatType()] += stat->getStatValue();
}

Sums ofParty(bool withPassives)
{
    constexpr int kTypes[] = {201, 202, 203, 204, 205, 206, 207, 211, 212, 214, 417, 418, 419, 420, 421, 422, 423};
    Sums sums;
    for (const Category category : {Category::Artifact, Category::PartyPassive}) {
        if (category == Category::PartyPassive && !withPassives) continue;
        for (const auto& [id, container] : StatManager::getInstance()->findContainerMap(STAT::Group::Item, category)) {
            if (container->isEnabledStat()) add(sums, *container);
        }
    }
    // Stats of other types are dropped. If an artifact gives 300 and a passive 200 of type 201,
    // the entry is 500; a type that nobody gives is listed with 0.
    Sums listed;  // just these, even if zero
    for (const int type : kTypes) listed[type] = sums[type];
    return listed;
}

std::string nameOf(int statType)
{
    const auto* type = StatManager::getStatUIData(statType);
    // A type that the table lacks gets an empty name, and its row in show() looks locked.
    return type ? dbText(type->StatName) : "";
}

std::vector<Line> linesOf(const Sums& sums)
{
    std::vector<Line> lines;
    for (const auto& [type, value] : sums) lines.push_back({type, value, nameOf(type)});
    return lines;
}

// Replaces the rows that the list had before. Columns must be at least 1, since both the cell
// width and the shading divide by it.
void show(ScrollView* list, int columns, float rowHeight, const std::vector<Line>& lines)
{
    const ui::Grid grid{columns, {list->getContentSize().width / float(columns), rowHeight}};
    list->removeAll();
    ui::setGrid(list, grid, int(lines.size()));
    for (int index = 0; const auto& [statType, value, name] : lines) {
        auto* row = StatSlot::create();
        row->setName(format("stat_%d", statType));
        row->setContentSize(grid.cell);
        row->setSideSpace(15);
        row->setIconScale(0.77f);
        row->setFontSize(20);
        // Shades by line, not by cell: with 2 columns, rows 0 and 1 stay plain, 2 and 3 are
        // shaded, 4 and 5 are plain again.
        row->setBlackLayout2(index / columns % 2 == 1);
        row->setStatSlotType(StatSlotType::Bonus);
        row->setData(StatManager::getStatUIData(statType), statType, value);
        // The name gets the cell's width less 160 points, which are kept for the icon and the
        // value, so a cell must be wider than that.
        ui::addText(row, name,
                    {.size = 20,
                     .area = {grid.cell.width - 160, kOneLine},
                     .align = AlignX::Left,
                     .alignY = AlignY::Center,
                     .at = ui::at(UIPoint::Left, {56, 0}),
                     .order = UIOrder::Topmost,
                     .name = "lbName"});
        ui::add(list, row, ui::gridPlace(grid, index++));
    }
}

}  // namespace stats
