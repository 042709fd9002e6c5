#include "league/screens/lists/PvPMenuLog.h"

#include "app/TimeManager.h"
#include "engine/ui/ListView.h"

using namespace engine;
using namespace league;

namespace {

constexpr float kRowHeight = 112;
constexpr Color kWon = ui::kGain, kLost{255, 140, 120};

void addLogRow(ListView* list, const PvPController::LogData& fight)
{
    const bool won = fight.Result == 1;
    const Size size{list->getContentSize().width, kRowHeight};
    auto* row = ui::addBox(list, size, {.name = "SlotPvPLog"});
    ui::addPicture(row, format("res/dev/ui/menu/basic/img/img_bg_menu_list_bar_%02d.png", won ? 2 : 4), {.size = size, .border = 20});
    addLine(row, text(won ? "ui_0081_35" : "ui_0081_36"), 20, 200, ui::at({18, 89}, {0, 0.5f}), AlignX::Left, won ? kWon : kLost);
    ui::addPicture(row, "res/dev/ui/menu/pvp/img/icon_versus_01.png", {.at = ui::at({38, 57})});
    addLine(row, fight.OpponentName, 24, 176, ui::at({64, 57}, {0, 0.5f}), AlignX::Left);
    auto* age = addLine(row, "", 18, 200, ui::at({18, 25}, {0, 0.5f}), AlignX::Left, ui::kFaint);
    ui::repeatEvery(age, 1, [age, endedAt = fight.PlayEnd] { age->setString(TimeManager::getInstance()->getGlobalAfterTime(endedAt)); });
    addPortraits(row, fight.enemyHeroIds, {366, kRowHeight / 2});
    ui::addPicture(row, won ? "res/dev/ui/menu/pvp/img/icon_win_01.png" : "res/dev/ui/menu/pvp/img/icon_lose_01.png",
                   {.at = ui::at({544, 70})});
    addLine(row, text(won ? "data_0093_07" : "data_0093_08", fight.resultMMR), 22, 100, ui::at({544, 27}), AlignX::Center,
            won ? kWon : kLost);
}

}  // namespace

void PvPMenuLog::createUI()
{
    createFrame(966);
    Node* container = createContainer(922);
    list_ = createListView(container, 10);
    emptyText_ = addLine(container, text("ui_0081_53"), 32, 560, {}, AlignX::Center, ui::kCream);
}

void PvPMenuLog::reloadUI()
{
    list_->removeAll();
    emptyText_->setVisible(false);
    controller().clearPvPData();
    controller().loadLogList(ifAlive(this, [this](const std::vector<PvPController::LogData*>& fights) { reloadContainerLogList(fights); }));
}

void PvPMenuLog::reloadContainerLogList(const std::vector<PvPController::LogData*>& fights)
{
    list_->removeAll();
    emptyText_->setVisible(fights.empty());
    for (const auto* fight : fights) addLogRow(list_, *fight);
    list_->jumpToTop();
}
