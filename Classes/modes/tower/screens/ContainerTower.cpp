/*
 * Shows the tower's floors in a scrolling list, with the next floor, the pass and the bonus for
 * failed tries beside it. init builds the fixed widgets and hides those that depend on data. The
 * first setData adds one slot per floor and the season's countdown, and each call then refreshes
 * the widgets and slots from the stored record. The tower must already be selected in
 * TowerManager, because the floor list and the pass are read from there.
 */
#include "modes/tower/screens/ContainerTower.h"

#include "app/TimeManager.h"
#include "battle/stage/StageController.h"
#include "engine/ui/ScrollView.h"
#include "hero/screens/HeroViews.h"
#include "modes/tower/screens/SlotTower.h"
#include "modes/tower/screens/TowerWidgets.h"
#include "purchase/VIPManager.h"
#include "stats/StatManager.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/Countdown.h"

using namespace engine;

namespace {

constexpr Size kSize{684, 650};
// The list's visible height is this many slots.
constexpr int kFloorsInView = 4;
constexpr float kSideX = 534;  // the middle of the column beside the floors
// The stat whose icon and tooltip the bonus button shows.
constexpr int kRepeatStat = 701;

}  // namespace

bool ContainerTower::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_big_09.png", {.size = kSize, .border = 40});
    // Has to exist before the steps below, since the list, the side column and the buttons are its
    // children.
    towerImage_ = ui::addPicture(this, "res/dev/ui/menu/dungeon_tower/img/img_bg_tower_01.png");

    floorScroll_ = ui::addScroll(towerImage_, {SlotTower::kSize.width, kFloorsInView * SlotTower::kSize.height},
                                 {.at = UIPoint::BottomLeft, .name = "list_floors"});

    createCurRankUI();
    createButtons();
    return true;
}

void ContainerTower::createCurRankUI()
{
    // A node without a picture that holds the whole side column, so one setVisible hides all of
    // it. Its children count x from the column's middle: the icon at -34 lands at 500 on the tower
    // picture.
    nextFloor_ = ui::add(towerImage_, Node::create(), ui::at({kSideX, 0}));
    nextFloor_->setVisible(false);
    auto* plate = ui::addPicture(nextFloor_, "res/dev/ui/menu/dungeon_tower/img/img_bg_tower_textbox_01.png", {.at = ui::at({0, 420})});
    floorText_ = ui::addText(plate, "", {.size = 32, .color = ui::kGold, .name = "lbl_floor"});
    ui::addPicture(nextFloor_, "res/dev/ui/common/icon/img/icon_stages_01.png", {.fit = {36, 36}, .at = ui::at({-34, 364})});
    zoneText_ = ui::addText(nextFloor_, "", {.size = 26, .at = ui::at({-8, 364}, {0, 0.5f}), .name = "lbl_zone"});

    auto* box = ui::addPicture(nextFloor_, "res/dev/ui/menu/dungeon_tower/img/img_bg_tower_reward_01.png", {.at = ui::at({0, 246})});
    floorRewardSlot_ = ui::add(box, tower::RewardSlot::create(), ui::at(UIPoint::TopCenter, {0, -18}));
    ui::addText(box, text("ui_0042_03"), {.size = 24, .at = ui::at(UIPoint::BottomCenter, {0, 16})});
}

void ContainerTower::createButtons()
{
    // The record is read when the button is tapped, so the popup gets the current one although it
    // is still null while this runs.
    auto* ranking = ui::addButton(
        towerImage_,
        {.picture = "res/dev/ui/common/base/img/img_zhujiem_gongneneganniu_di.png", .at = ui::at({598, 560}), .name = "btn_ranking"},
        [this] { PopupCreator::createPopup("PopupTowerRanking", towerData_); });
    ui::addPicture(ranking, "res/dev/ui/common/icon/img/icon_ranking_01.png");
    ui::addText(ranking, text("ui_0081_02"), {.size = 20, .at = ui::at(UIPoint::OnBottom, {0, 6})});

    repeatBuffButton_ = ui::addButton(
        towerImage_,
        {.picture = "res/dev/ui/common/base/img/img_bg_slot_function_buff_small.png", .at = ui::at({486, 560}), .name = "btn_bonus"},
        [] { heroes::showStatTooltip(StatManager::getStatUIData(kRepeatStat)); });
    // Without data for the stat, the button stays without an icon.
    if (const auto* stat = StatManager::getStatUIData(kRepeatStat)) ui::addPicture(repeatBuffButton_, stat->Icon, {.fit = {50, 50}});
    repeatBuffText_ = ui::addText(repeatBuffButton_, "", {.size = 20, .at = ui::at(UIPoint::OnBottom, {0, -6})});
    repeatBuffButton_->setVisible(false);

    // The pass is not sold here.
    pass_ = ui::addButton(
        towerImage_, {.picture = "res/dev/ui/menu/dungeon_tower/img/img_bg_pass_tower_01.png", .at = ui::at({kSideX, 104}), .name = "pass"},
        [] { SimpleNotification::showNoti(text("ui_0138_07")); });
    passText_ = ui::addText(pass_, "", {.size = 20, .at = ui::at(UIPoint::OnBottom, {0, -4})});
    pass_->setVisible(false);
}

void ContainerTower::createTowerSlots()
{
    // Positions follow the rank, not the order of the list: rank 1 sits at the bottom and rank 3
    // two slots above it. The inner height is the number of floors times a slot, which fits as
    // long as the ranks run from 1 without gaps.
    const auto floors = TowerManager::getInstance()->getTowerLevelList();
    const Size slot = SlotTower::kSize;
    floorScroll_->setInnerSize({slot.width, float(floors.size()) * slot.height});
    for (const auto* floor : floors)
        floorSlots_.push_back(ui::add(floorScroll_, SlotTower::create(floor), ui::at({0, float(floor->Rank - 1) * slot.height}, {0, 0})));

    // Puts the highest cleared floor at the lower edge with the next one above it. With LastRank
    // 12 the content moves down by 11 slots; with 0 or 1 it stays at the bottom.
    floorScroll_->setInnerPosition({0, -float(std::max(0, towerData_->LastRank - 1)) * slot.height});
}

void ContainerTower::setData(const TowerManager::Record* record)
{
    // The exchange stores the record before createTowerSlots reads it, and the old value tells
    // whether this is the first call. The slots are built only then, so later records should be of
    // the same tower. The record must not be null.
    if (!std::exchange(towerData_, record)) {
        createTowerSlots();
        // The reset type is copied, so the countdown doesn't depend on the record afterwards.
        const auto seasonLeft = [until = ResetType(record->Info->RankResetType)] {
            const auto* clock = TimeManager::getInstance();
            return text("data_0067_03", clock->getAfterString(clock->getAfter(until), ""));
        };
        ui::addCountdown(towerImage_, ui::at({kSideX + 14, 484}), seasonLeft);
    }
    reloadUI();
}

// Needs a record, so setData has to come first.
void ContainerTower::reloadUI()
{
    setCurRankUI();
    setVIPUI();
    setRepeatBuff();
    for (auto* slot : floorSlots_) slot->reloadUI();
}

void ContainerTower::setCurRankUI()
{
    // There is no next floor once the tower is finished; the column is then hidden and its old
    // texts are left alone.
    const auto* floor = towerData_->CurrentLevel;
    nextFloor_->setVisible(floor != nullptr);
    if (!floor) return;

    floorText_->setString(text("data_0098", floor->Rank));
    // Fitted after each change, since the width depends on the new text.
    ui::fitLine(floorText_, 190);
    zoneText_->setString(text("data_0022_10", floor->Zone));
    ui::fitLine(zoneText_, 130);
    zoneText_->setTextColor(StageController::getInstance()->getRecommandStageTextColor(floor->Zone));
    // A floor may have no reward, and the slot could otherwise still show the previous floor's.
    floorRewardSlot_->setVisible(floor->Reward != nullptr);
    if (floor->Reward) floorRewardSlot_->setReward(floor->Reward->ItemCategory, floor->Reward->ItemId, floor->Reward->Quantity);
}

void ContainerTower::setVIPUI()
{
    const auto* pass = TowerManager::getInstance()->getVIPData();
    // Without a pass the button is hidden; one that isn't active is shown in grey with another
    // text.
    pass_->setVisible(pass != nullptr);
    if (!pass) return;
    passText_->setString(pass->active ? text("ui_0138_05") : text("ui_0138_02"));
    ui::setGray(pass_, !pass->active);
}

void ContainerTower::setRepeatBuff()
{
    // The bonus grows with each failed try at the next floor: after 3 it shows three times
    // kPercentPerTry. At 0 the button is hidden.
    repeatBuffButton_->setVisible(towerData_->LastRankEnterCount > 0);
    repeatBuffText_->setString(text("data_0004_02", towerData_->LastRankEnterCount * DB::Struct::Tower::kPercentPerTry));
}

void ContainerTower::collectAll()
{
    // The whole view is refreshed after the answer, because several slots may have changed at
    // once. The code isn't needed, as refused floors simply stay collectable.
    TowerManager::getInstance()->collectRewardAll(ui::waitFor(this, [this](int) { reloadUI(); }));
}
