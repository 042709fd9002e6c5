#include "league/screens/lists/PvPMenuRanking.h"

#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "ui/SimpleNotification.h"

using namespace engine;
using namespace league;

namespace {

constexpr Size kRow{606, 96};
constexpr float kFrameHeight = 870, kFullHeight = 826, kListHeight = 700;  // the list leaves room for the player's own row
constexpr int kPageSize = 10;

void addRankRow(Node* parent, const Record& player, int rank, bool isOwn)
{
    auto* row = ui::addBox(parent, kRow, {.name = "SlotPvPRanking"});
    ui::addPicture(row, isOwn ? "res/dev/ui/menu/pvp/img/img_bg_pvp_box_01.png" : "res/dev/ui/menu/basic/img/img_bg_menu_list_bar_02.png",
                   {.size = kRow, .border = 20});
    if (rank > 0) addLine(row, text("data_0080_09", rank), 26, 56, ui::at({38, 48}), AlignX::Center, rank <= 3 ? ui::kGold : ui::kCream);
    if (player.levelData) ui::addPicture(row, player.levelData->Icon, {.fit = {52, 52}, .at = ui::at({92, 48})});
    addLine(row, player.Nickname, 24, 146, ui::at({124, 48}, {0, 0.5f}), AlignX::Left);
    addLine(row, toText(player.MMR), 26, 80, ui::at({554, 48}), AlignX::Center, ui::kGold);

    std::vector<int> heroIds(4);
    for (const auto& entry : player.parties) {
        const int index = entry.PositionId / 2 - 1;
        const bool isShown = !isOwn || entry.PartyType == int(PartyType::Defense);  // the party that others see
        if (isShown && index >= 0 && index < 4) heroIds[index] = entry.HeroId;
    }
    addPortraits(row, heroIds, {392, 48});
}

float percentOfGrade(int mmr, int grade)
{
    const auto* from = controller().getLevelDataByGrade(grade);
    const auto* to = controller().getLevelDataByGrade(grade + 1);
    return from && to ? ui::percentOf(mmr - from->ReqMMR, to->ReqMMR - from->ReqMMR) : 100;
}

}  // namespace

void PvPMenuRanking::createUI()
{
    createFrame(kFrameHeight);
    listBox_ = createContainer(kListHeight);
    for (const PvPMenu view : {PvPMenu::RankAll, PvPMenu::RankLevel})
        rankings_[view].list = createListView(listBox_, 8, [this, view] { loadNextPage(view); });
    ownBox_ = ui::addBox(background_, kRow, {.at = ui::at(UIPoint::BottomCenter, {0, 32}), .name = "own_rank"});
    prevSeason_ = createContainer(kFullHeight);
    createSubButton(PvPMenu::RankAll, PvPMenu::RankPrevSeason, [this] { setContainerRanking(); });
}

void PvPMenuRanking::reloadUI()
{
    controller().clearPvPData();
    for (auto& [view, ranking] : rankings_) {
        ranking.list->removeAll();
        ranking = {.list = ranking.list, .isLoading = ranking.isLoading, .isOutdated = ranking.isLoading};
    }
    setContainerRanking();
}

void PvPMenuRanking::setContainerRanking()
{
    const bool isList = rankings_.contains(view_);
    listBox_->setVisible(isList);
    listBox_->setContentSize({listBox_->getContentSize().width, record_ ? kListHeight : kFullHeight});
    for (const auto& [view, ranking] : rankings_) {
        ranking.list->setVisible(view == view_);
        ranking.list->setContentSize(listBox_->getContentSize() - kListMargin);
        ui::place(ranking.list, UIPoint::Center);
    }
    prevSeason_->setVisible(!isList);
    setContainerRankingUser();
    if (!isList) return setContainerRankingPrev();
    if (rankings_[view_].pages == 0) loadNextPage(view_);
}

void PvPMenuRanking::loadNextPage(PvPMenu view)
{
    Ranking& ranking = rankings_[view];
    if (ranking.hasEnded || std::exchange(ranking.isLoading, true)) return;
    const auto arrived = ui::orElse(
        PvPController::Ranked(ifAlive(this, [this, view](const std::vector<Record*>& rows) { setContainerRankingList(view, rows); })),
        ifAlive(this, [this, view] { rankings_[view].isLoading = false; }));
    if (view == PvPMenu::RankAll) return controller().loadRankList(ranking.pages + 1, arrived);
    controller().loadRankLevelList(ranking.pages + 1, record_ ? record_->Level : 0, arrived);
}

/// Updates all rows, because a player may have moved from one page to another.
void PvPMenuRanking::setContainerRankingList(PvPMenu view, const std::vector<Record*>& rows)
{
    Ranking& ranking = rankings_[view];
    ranking.isLoading = false;
    if (ranking.isOutdated) return reloadUI();
    if (rows.empty()) return;
    const int shown = ranking.list->getCount(), count = int(rows.size());
    const auto* info = controller().getBasicData();
    ++ranking.pages;
    ranking.hasEnded = count == shown || count % kPageSize != 0 || (info && count >= info->UserCount);
    ranking.firstRank = rows.front()->UserRank;

    ranking.list->removeAll();
    for (int i = 0; i < count; ++i) addRankRow(ranking.list, *rows[i], view == PvPMenu::RankAll ? rows[i]->UserRank : i + 1, false);
    shown == 0 ? ranking.list->jumpToTop() : ranking.list->jumpToItem(std::min(shown, count - 1), {0.5f, 0}, {0.5f, 0});
    setContainerRankingUser();
}

void PvPMenuRanking::setContainerRankingUser()
{
    ownBox_->removeAll();
    if (!record_ || !rankings_.contains(view_)) return;
    const int above = view_ == PvPMenu::RankAll ? 0 : rankings_[view_].firstRank - 1;
    addRankRow(ownBox_, *record_, above >= 0 ? record_->UserRank - above : 0, true);
}

void PvPMenuRanking::setContainerRankingPrev()
{
    prevSeason_->removeAll();
    const auto* season = controller().getUserPrevSeeznRankData();
    if (!season) return;
    const auto at = [](float height) { return ui::atShare(Vec2{0.5f, height}); };
    addLine(prevSeason_, text("data_0093", season->RepeatNo), 34, 500, at(0.92f), AlignX::Center, ui::kGold);
    const auto* level = controller().getLevelDataByMMR(season->MMR);
    if (!level) return;

    ui::addPicture(prevSeason_, level->Icon, {.at = at(0.72f), .name = "spTier"});
    addLine(prevSeason_, dbText(level->TierName), 30, 500, at(0.56f));
    auto* trough = ui::addPicture(prevSeason_, "res/dev/ui/menu/basic/img/img_menu_bar_03_bg.png", {.at = at(0.49f)});
    ui::add(trough, LoadingBar::create("res/dev/ui/menu/basic/img/img_menu_bar_03.png", percentOfGrade(season->MMR, level->Grade)));
    addLine(prevSeason_, text("data_0080_01", season->Ranks), 28, 500, at(0.41f), AlignX::Center, ui::kCream);
    addLine(prevSeason_, text("data_0093_06", season->MMR), 28, 500, at(0.34f), AlignX::Center, ui::kCream);

    const bool isTaken = controller().isRewardReceived(*season);
    const auto collect = [this] { controller().collect(ifAlive(this, [this](Record*) { setContainerRankingPrev(); })); };
    auto* button = ui::addButton(prevSeason_,
                                 {.look = ButtonLook::Green + ButtonLook::Long,
                                  .icon = "res/dev/ui/common/icon/img/icon_detail_reward_01.png",
                                  .caption = text(isTaken ? "ui_0081_32" : "ui_0081_31"),
                                  .sort = CustomButton::SortUI::MIDDLE,
                                  .tap = {.sound = ui::Sound::Receive},
                                  .at = at(0.15f),
                                  .name = "btnGet"},
                                 collect);
    ui::onDisabledTap(button, [] { SimpleNotification::showNoti(text("ui_0081_33")); });
    button->setTouchEnabled(!isTaken);
}
