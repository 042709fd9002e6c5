#include "hero/screens/equipment/BMHeroEquipmentStat.h"

#include "app/GameController.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "party/FormationStatManager.h"
#include "party/groups/FormationStatSlots.h"
#include "stats/StatManager.h"
#include "stats/StatWidgets.h"

using namespace engine;
using View = BMHeroEquipmentStat::View;

namespace {

constexpr float kRowHeight = 40;
constexpr int kFormationEffects = 7;  // their group among the owned effects

/// The usual stats, even if zero, and any others that the pieces have.
std::vector<stats::Line> equipmentLines(int heroId)
{
    stats::Sums sums;
    for (const int type : {101, 102, 103, 104, 105, 106, 107, 111, 112, 114}) sums[type] = {};
    for (const auto* item : KorvoHeroClassManager::getInstance()->getEquipItems(heroId)) {
        if (const auto* container = StatManager::getInstance()->findStatContainer(STAT::Category::Equipment, item->Id))
            stats::add(sums, *container);
    }
    return stats::linesOf(sums);
}

/// A formation can give the same stat in two ways: to every hero for owning it, and to each of its lines in battle while it is equipped.
std::vector<stats::Line> formationLines()
{
    stats::Sums owned;
    for (const StatContainer* container : StatManager::getInstance()->getOwnedGroupList(kFormationEffects)) {
        if (container->isEnabledStat()) stats::add(owned, *container);
    }
    auto lines = stats::linesOf(owned);
    for (stats::Line& line : lines) line.name = text("ui_party_stat_owned", line.name);

    const auto* group = FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::Stage);
    if (!group) return lines;
    for (const auto* stat : DB::sortedBy(group->Stats, &DB::Struct::FormationStat::StatData::FormationType)) {
        if (!stat->StatRow) continue;
        const int type = stat->StatRow->StatType;
        lines.push_back({type, stat->StatRow->getRate(stat->BuildUp),
                         text("ui_party_stat_line", stats::nameOf(type), PartyFormationStatSlot::nameOfLine(stat->FormationType))});
    }
    return lines;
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

    // The equipment tab's own title stays visible.
    showPart("title", view_ != View::Equipment);
    writeText("lbl_title", view_ == View::Party ? text("ui_0024_50") : text("ui_0005_29"), {.bold = true});
}

void BMHeroEquipmentStat::setData(const Payload&)
{
    if (view_ == View::Formation && !FormationStatManager::getInstance()->enabledFormationStat()) return;
    const auto lines = view_ == View::Formation   ? formationLines()
                       : view_ == View::Equipment ? equipmentLines(getHeroID())
                                                  : stats::linesOf(stats::ofParty(view_ == View::Party));
    if (view_ == View::Artifacts) GameController::callLuaGlobalFunc("BMHeroEquipmentStat_setStatSlots", getArea(), "");

    stats::show(part<ScrollView>("list_stats"), view_ == View::Formation ? 1 : 2, kRowHeight, lines);
}

void BMHeroEquipmentStat::closeBack(bool)
{
    setVisible(false);
    Events::send(HeroEvent::StatPanelClosed);
}
