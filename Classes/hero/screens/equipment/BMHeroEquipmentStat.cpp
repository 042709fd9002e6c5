#include "hero/screens/equipment/BMHeroEquipmentStat.h"

#include "app/GameController.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "party/FormationStatManager.h"
#include "party/groups/FormationStatSlots.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"

using namespace engine;
using STAT::Category;
using View = BMHeroEquipmentStat::View;

namespace {

using Sums = std::map<int, FloatsInteger>;  // by stat type, with its hundreds

constexpr float kRowHeight = 40;
constexpr int kFormationEffects = 7;  // their group among the owned effects
constexpr int kEquipmentTypesListed[] = {101, 102, 103, 104, 105, 106, 107, 111, 112, 114};
constexpr int kPartyTypesListed[] = {201, 202, 203, 204, 205, 206, 207, 211, 212, 214, 417, 418, 419, 420, 421, 422, 423};

void addStats(Sums& sums, const StatContainer* container)
{
    for (const StatClass* stat : container->getStatList()) sums[stat->getStatType()] += stat->getStatValue();
}

void addEnabled(Sums& sums, Category category)
{
    for (const auto& [id, container] : StatManager::getInstance()->findContainerMap(STAT::Group::Item, category)) {
        if (container->isEnabledStat()) addStats(sums, container);
    }
}

/// Just these types, also those that nothing gives.
Sums only(std::span<const int> types, Sums sums)
{
    Sums listed;
    for (const int type : types) listed[type] = sums[type];
    return listed;
}

Sums equipmentSums(int heroId)
{
    Sums sums;
    for (const auto* item : KorvoHeroClassManager::getInstance()->getEquipItems(heroId)) {
        if (const auto* container = StatManager::getInstance()->findStatContainer(Category::Equipment, item->Id)) addStats(sums, container);
    }
    return only(kEquipmentTypesListed, sums);
}

Sums partySums(bool withPassives)
{
    Sums sums;
    addEnabled(sums, Category::Artifact);
    if (withPassives) addEnabled(sums, Category::PartyPassive);
    return only(kPartyTypesListed, sums);
}

struct Row {
    int statType;
    FloatsInteger value;
    std::string name;
};

std::string nameOf(int statType)
{
    const auto* type = StatManager::getStatUIData(statType);
    return type ? dbText(type->StatName) : "";
}

std::vector<Row> rowsOf(const Sums& sums)
{
    std::vector<Row> rows;
    for (const auto& [type, value] : sums) rows.push_back({type, value, nameOf(type)});
    return rows;
}

/// A formation gives the same stat in two ways: to everybody for being owned, and to each of its lines in battle while it is equipped.
std::vector<Row> formationRows()
{
    Sums owned;
    for (const StatContainer* container : StatManager::getInstance()->getOwnedGroupList(kFormationEffects)) {
        if (container->isEnabledStat()) addStats(owned, container);
    }
    std::vector<Row> rows = rowsOf(owned);
    for (Row& row : rows) row.name = text("ui_party_stat_owned", row.name);

    const auto* group = FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::Stage);
    if (!group) return rows;
    for (const auto* stat : DB::sortedBy(group->Stats, &DB::Struct::FormationStat::StatData::FormationType)) {
        if (!stat->StatRow) continue;
        const int type = stat->StatRow->StatType;
        rows.push_back({type, stat->StatRow->getRate(stat->BuildUp),
                        text("ui_party_stat_line", nameOf(type), PartyFormationStatSlot::nameOfLine(stat->FormationType))});
    }
    return rows;
}

void addRow(ScrollView* list, const ui::Grid& grid, int index, const Row& data)
{
    const auto& [statType, value, name] = data;
    const auto* type = StatManager::getStatUIData(statType);
    auto* row = StatSlot::create();
    row->setContentSize(grid.cell);
    ui::add(list, row, ui::gridPlace(grid, index));
    row->setTag(statType);
    row->setSideSpace(15);
    row->setIconScale(0.77f);
    row->setFontSize(20);
    row->setBlackLayout2(index / grid.columns % 2 == 1);
    row->setStatSlotType(StatSlotType::Bonus);
    row->setData(type, statType, value);
    if (!type) return;
    ui::addText(row, name,
                {.size = 20,
                 .area = {grid.cell.width - 160, kRowHeight},
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Left, {56, 0}),
                 .order = UIOrder::Topmost,
                 .name = "lbName"});
}

}  // namespace

BMHeroEquipmentStat* BMHeroEquipmentStat::create(View view)
{
    auto* panel = make<BMHeroEquipmentStat>();
    panel->view_ = view;
    panel->createUI();
    return panel;
}

void BMHeroEquipmentStat::createUI()
{
    loadCsb();
    ui::onTap(heroes::addCloseCatcher(getRoot(), 1), [this] { closeBack(true); }, {.sound = ui::Sound::None});
    loadLayout("res/dev/csb/popup/hero/HeroEquipmentStatInfo.csb", getArea())->setPosition(heroes::kTabPanelPlace);

    // The equipment tab keeps its own title in sight.
    showPart("title", view_ != View::Equipment);
    writeText("lbl_title", view_ == View::Party ? text("ui_0024_50") : text("ui_0005_29"), {.bold = true});
}

void BMHeroEquipmentStat::setData(const Payload&)
{
    if (view_ == View::Formation && !FormationStatManager::getInstance()->enabledFormationStat()) return;
    const std::vector<Row> rows = view_ == View::Formation
                                      ? formationRows()
                                      : rowsOf(view_ == View::Equipment ? equipmentSums(getHeroID()) : partySums(view_ == View::Party));
    if (view_ == View::Artifacts) GameController::callLuaGlobalFunc("BMHeroEquipmentStat_setStatSlots", getArea(), "");

    auto* list = part<ScrollView>("list_stats");
    const int columns = view_ == View::Formation ? 1 : 2;
    const ui::Grid grid{columns, {list->getContentSize().width / float(columns), kRowHeight}};
    list->removeAll();
    ui::setGrid(list, grid, int(rows.size()));
    for (int index = 0; const Row& row : rows) addRow(list, grid, index++, row);
}

void BMHeroEquipmentStat::closeBack(bool)
{
    setVisible(false);
    Events::send(HeroEvent::StatPanelClosed);
}
