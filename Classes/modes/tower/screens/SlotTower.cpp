/*
 * Draws one floor and lets the player collect its rewards or give it up. init builds the fixed
 * parts, and reloadUI derives the rest from the player's record: the animation, the badge, the two
 * rewards and the button to give up. Those last three are created when first needed and after that
 * only shown or hidden. A tap on a reward calls TowerManager, whose answer leads back to reloadUI.
 */
#include "modes/tower/screens/SlotTower.h"

#include "battle/characters/CharElementType.h"
#include "engine/scene/Touch.h"
#include "menu/BottomMenuController.h"
#include "modes/tower/screens/TowerWidgets.h"
#include "purchase/VIPManager.h"
#include "ui/SimpleNotification.h"
#include "ui/UIHelper.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/AnswerLook.h"

using namespace engine;

namespace {

constexpr Vec2 kRewardPlace{322, 68};
constexpr float kBesideDoor = 122, kPriceRoom = 146;

TowerManager& towers() { return *TowerManager::getInstance(); }

}  // namespace

bool SlotTower::init(const TowerManager::Floor* floor)
{
    if (!UIAnimPanel::init()) return false;
    // Only the pointer is kept, so the floor must outlive the slot. reloadUI also compares it with
    // the record's CurrentLevel by address, which a copy of the floor would never match.
    floor_ = floor;
    setName(format("floor_%d", floor->Rank));
    setContentSize(kSize);
    loadAnimation("res/local/spine/dungeon/tower/ui_tower/");
    ui::fitLine(ui::addText(this, text("data_0098_01", floor->Rank), {.size = 22, .at = ui::at({90, 112}), .order = 1}), kBesideDoor);
    elementBadge_ = ui::add(this, CharElementType::create(), ui::at({kSize.width / 2, 122}), 1);
    elementBadge_->setScale(0.8f);
    elementBadge_->setElementType(floor->ELType, 0);
    return true;
}

void SlotTower::reloadUI()
{
    const auto* record = towers().getUserTowerData();
    if (!record) return;
    const bool isCleared = floor_->Rank <= record->LastRank;
    // With a LastRank of 12, floors 1 to 12 are cleared, the floor that CurrentLevel points to is
    // open and the others are closed. Being cleared is tested first and wins.
    playAnimation(isCleared ? "idle_cleared" : floor_ == record->CurrentLevel ? "idle_open" : "idle_closed", true);
    elementBadge_->setVisible(!isCleared);
    setRewardUI(isCleared);
    setVIPRewardUI(isCleared);
    setInstanceFail(*record);
}

tower::RewardSlot* SlotTower::addRewardSlot(std::string_view name, Collect collect)
{
    auto* slot = ui::add(this, tower::RewardSlot::create(), ui::at(kRewardPlace), 1);
    slot->setName(name);
    slot->setScale(0.75f);
    // Both kinds of reward share this tap and differ only in the method of TowerManager they call.
    // The reload afterwards reads the floor's flags again, which hides a collected reward and may
    // bring up the next.
    ui::onTap(slot, [this, collect] { (towers().*collect)(floor_, ui::waitFor(this, [this](auto*) { reloadUI(); })); }, {.inList = true});
    return slot;
}

void SlotTower::setRewardUI(bool isCleared)
{
    const auto* reward = floor_->Reward;
    // An unclaimed reward is already visible on a floor that isn't cleared, but it can be tapped
    // and carries a notice only once the floor is cleared.
    const bool isShown = reward && !reward->IsReceive;
    if (isShown && !rewardSlot_) {
        rewardSlot_ = addRewardSlot("btn_reward", &TowerManager::collectReward);
        // The item and the quantity are set only here; later reloads change just the visibility,
        // the touch and the notice.
        rewardSlot_->setReward(reward->ItemCategory, reward->ItemId, reward->Quantity);
    }
    if (!rewardSlot_) return;
    rewardSlot_->setVisible(isShown);
    rewardSlot_->setTouchEnabled(isShown && isCleared);
    UIHelper::setNotice(rewardSlot_, isCleared);
}

void SlotTower::setVIPRewardUI(bool isCleared)
{
    const auto* reward = floor_->Reward;
    // The reward of the pass follows only after the ordinary one is received. The two conditions
    // exclude each other, which is why both slots can stand in the same place.
    const bool isShown = isCleared && reward && reward->IsReceive && !reward->IsVIPReceive;
    if (isShown && !vipRewardSlot_) {
        vipRewardSlot_ = addRewardSlot("btn_pass_reward", &TowerManager::collectVIPReward);
        vipRewardSlot_->setReward(reward->VIPItemCategory, reward->VIPRewardItemId, reward->VIPRewardQuantity);
        vipRewardSlot_->setAnimation("res/local/spine/ui/slot_dungeon_tower_reward/", "light");
        ui::addPicture(vipRewardSlot_, "res/dev/ui/common/icon/img/icon_locked_01.png",
                       {.at = UIPoint::OnTop, .order = 2, .name = "splocked"});
        // Without the pass the slot is visible but disabled, so this second handler is the one
        // that answers a tap, with a message instead of a request.
        ui::onDisabledTap(vipRewardSlot_, [] { SimpleNotification::showNoti(text("ui_0138_01")); }, {.inList = true});
    }
    if (!vipRewardSlot_) return;

    // Missing data counts as having no pass.
    const bool hasPass = towers().getVIPData() && towers().getVIPData()->active;
    vipRewardSlot_->setVisible(isShown);
    vipRewardSlot_->setTouchEnabled(hasPass);
    // The lock is found by the name it was given when it was created, so both strings must stay
    // the same.
    vipRewardSlot_->getChild("splocked")->setVisible(!hasPass);
    if (hasPass)
        vipRewardSlot_->playAnimation("active", true);
    else
        vipRewardSlot_->stopAnimation();
}

void SlotTower::setInstanceFail(const TowerManager::Record& record)
{
    // Giving up is offered only on the current floor, after at least one entry, and not on floor
    // 1.
    const bool isShown = floor_->Rank > 1 && floor_ == record.CurrentLevel && record.LastRankEnterCount > 0;
    if (isShown && !giveUpButton_) {
        giveUpButton_ = ui::addButton(this,
                                      {.look = AnswerLook::Leave + ButtonLook::Small,
                                       .size = {72, 60},
                                       .tap = {.pays = true, .inList = true},
                                       .at = ui::at({90, 62}),
                                       .order = 1,
                                       .name = "btn_give_up"},
                                      [this] { giveUp(); });
        ui::addPicture(giveUpButton_, "res/dev/ui/common/icon/img/icon_forfeit.png", {.fit = {44, 44}});
        auto* price = ui::addText(giveUpButton_, text("ui_0138_06", DB::Struct::Tower::kPercentPerTry),
                                  {.size = 20, .at = ui::at(UIPoint::OnBottom, {0, -8})});
        ui::fitLine(price, kPriceRoom);
        ui::onDisabledTap(giveUpButton_, [] { SimpleNotification::showNoti(text("ui_0054_01")); }, {.inList = true});
    }
    if (!giveUpButton_) return;
    giveUpButton_->setVisible(isShown);
    // With no ticket left the button stays visible but disabled, and a tap shows the message set
    // above.
    giveUpButton_->setTouchEnabled(record.EnterTicket > 0);
}

void SlotTower::giveUp()
{
    // The answer is handled without the slot: the lambda captures nothing, so the list may be
    // rebuilt in the meantime.
    towers().instancePlay(ui::waitFor(nullptr, [](const ServerAnswer& answer) {
        // Any code but 0 is a failure, after which no reward is shown and the menu isn't reloaded.
        if (answer != 0) return;
        Touch::noteChange();  // a double tap mustn't give up twice
        PopupCreator::createRewardPopup(answer.rewards.take(), {.showCollectBuffs = true});
        BottomMenuController::getInstance()->reload();
    }));
}
