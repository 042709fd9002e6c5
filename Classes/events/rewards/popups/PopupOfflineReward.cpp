/*
 * Shows what was earned while the player was away and can offer an ad for it. createUI builds the
 * frame, the clock and the two buttons once. setData reads the current amounts from
 * OffRewardManager and rebuilds everything in fill_, and it runs again whenever the manager
 * reports a grant. Watching the ad changes the view type of the ad button, and setBtnUI derives
 * from that type which button is lit and whether the ad can still be tapped.
 */
#include "events/rewards/popups/PopupOfflineReward.h"

#include "battle/characters/AtlasComponent.h"
#include "engine/skeleton/Skeleton.h"
#include "events/rewards/OffRewardManager.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/BonusBadges.h"
#include "items/screens/ContainerRewardItem.h"
#include "purchase/ads/AdPButton.h"
#include "stats/CollectStatManager.h"
#include "ui/popups/UIPopupFactory.h"
#include "wagon/WagonController.h"
#include "wagon/buffs/FunctionBuffController.h"

#include <algorithm>

using namespace engine;

namespace {

const PopupClass<PopupOfflineReward> popupClass("PopupOfflineReward");

constexpr Size kFrame{660, 1090};
constexpr float kMiddle = kFrame.width / 2;
constexpr float kAdInfoHeight = 64;  // for the line below the ad button
constexpr float kButtonsY = 118;
constexpr float kButtonsApart = 152;
constexpr float kRewardsY = 390;
constexpr float kWagonY = 222;
constexpr float kBadgesY = 542;  // beside the rewards' title
constexpr std::string_view kButtonLight = "res/local/spine/ui/btn_collect/";
constexpr Color kInactive{190, 170, 150};
constexpr std::string_view kActiveSign = "res/dev/ui/common/icon/img/img_btn_check.png";
constexpr std::string_view kInactiveSign = "res/dev/ui/common/icon/img/icon_locked_01.png";
// Used for both the first badge and the bonus percentage, so the two speak of the same stat.
constexpr int kOfflineCollect = 5;

OffRewardManager& offline() { return *OffRewardManager::getInstance(); }

// Below the limit the time reads as hours and minutes, so 125 gives "02:05". From the limit on, a
// text with just the whole hours takes its place.
std::string timeText(int minutes)
{
    const int hours = minutes / 60;
    return minutes >= offline().rules.LimitOfftime ? text("data_0101_01", hours) : format("%02d:%02d", hours, minutes % 60);
}

// True if at least one active buff of the type passes the test; with no active buffs it is false.
template <class Test>
bool hasBuff(int type, Test test)
{
    return std::ranges::any_of(FunctionBuffController::getInstance()->getActiveTypeList(type), test);
}

}  // namespace

void PopupOfflineReward::createUI()
{
    // The panel is 64 higher than the frame. As the frame hangs from its top, the extra strip lies
    // below the buttons, and positions in the frame do not depend on it.
    Node* panel =
        addBox("res/dev/ui/common/base/img/img_bg_popup_box_01.png", kFrame + Size{0, kAdInfoHeight}, ui::at(UIPoint::Center, {0, -16}));
    frame_ = ui::addBox(panel, kFrame, {.at = UIPoint::TopCenter});
    ui::addText(frame_, text("ui_0101"), {.size = 48, .color = ui::kGold, .bold = true, .at = ui::at({kMiddle, 1020})});
    auto* scene = ui::addPicture(frame_, getAtlas()->addSpriteCache("res/local/sprite/offline/img/img_offline_title.png"),
                                 {.at = ui::at({kMiddle, 836})});
    auto* clock = ui::addPicture(scene, "res/dev/ui/common/base/img/img_bg_textbox_03.png",
                                 {.size = {340, 68}, .border = 20, .at = UIPoint::OnBottom});
    ui::addPicture(clock, "res/dev/ui/common/icon/img/icon_time.png", {.at = ui::at(UIPoint::Left, {14, 0})});
    time_ = ui::addText(clock, "",
                        {.size = 42,
                         .area = {248, 56},
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::at(UIPoint::Center, {30, 0}),
                         .name = "lbl_time"});

    // Gets its place in setData, since that depends on whether an ad is offered beside it.
    collectButton_ = ui::addButton(frame_,
                                   {.look = ButtonLook::Green + ButtonLook::Biggest,
                                    .caption = text("ui_0044_04"),
                                    .tap = {.sound = ui::Sound::Receive},
                                    .name = "btn_collect"},
                                   [this] { closePopup(); });
    collectButton_->setAnimation(kButtonLight, "light");

    adButton_ = ui::add(frame_, AdPButton::create(), ui::at({kMiddle - kButtonsApart, kButtonsY}));
    adButton_->setName("btn_ad");
    adButton_->initButtonTexture(ButtonLook::Yellow + ButtonLook::Biggest);
    adButton_->setSortUI(CustomButton::SortUI::MIDDLE);
    adButton_->setAnimation(kButtonLight, "light");
    ui::onTap(adButton_, [this] { showAdv(); }, {.pays = true});
    // A grant changes the amounts, so the whole popup is filled again while it stays open.
    listen(OffRewardManager::kGrantedEvent, [this](const Payload&) { setData({}); });
}

void PopupOfflineReward::setData(const Payload&)
{
    // Everything that depends on the amounts hangs from fill_, so removing this one node clears
    // the previous filling before the next is built.
    if (fill_) fill_->remove();
    fill_ = ui::addBox(frame_, kFrame);
    // Has to come before createRewardUI and the ad check below, which both use wood_.
    wood_ = offline().getRewardWood();
    time_->setString(timeText(offline().getRewardMinutes()));
    createRewardUI();
    createOfflineInfoUI();
    createWagonLine();

    // No ad is offered for zero wood, even if the manager would show one. With an ad the buttons
    // stand at 178 and 482; without it Collect moves to the middle at 330.
    const bool offersAd = offline().isShowRewardAd() && !FloatsInteger(wood_).isZero();
    ui::place(collectButton_, ui::at({kMiddle + (offersAd ? kButtonsApart : 0), kButtonsY}));
    adButton_->setVisible(offersAd);
    // setBtnUI reads this type, so it must be set first. It also undoes a Used left by an earlier
    // filling.
    adButton_->setAdViewType(AdViewType::Ready);
    setBtnUI();
}

void PopupOfflineReward::createRewardUI()
{
    auto* rewards = ui::add(fill_, ContainerRewardItem::create(), ui::at({kMiddle, kRewardsY}));
    rewards->setRewardPopupDepth(getOrder());
    addCollectBadge(ui::addBox(fill_, {}, {.at = ui::at({20, kBadgesY})}), kOfflineCollect);
    // The second badge asks for the collect type of wood, while the first has the fixed offline
    // type.
    addCollectBadge(ui::addBox(fill_, {}, {.at = ui::at({568, kBadgesY})}), UserResourceManager::getItemCollectType(ItemCategory::Wood));
    RewardList granted;
    granted.add(ItemCategory::KCoin, ItemId::KCoin, std::to_string(offline().getRewardKCoin()));
    granted.add(ItemCategory::DungeonKey, ItemId::DungeonKey, std::to_string(offline().getRewardKey()));
    granted.add(ItemCategory::Wood, ItemId::Wood, wood_);
    rewards->showItemSlots(granted);
}

void PopupOfflineReward::createOfflineInfoUI()
{
    // The rate is in hundredths of a percent and the fraction is dropped: 1550 shows as 15, and 50
    // becomes 0, which marks the bonus as inactive.
    const int percent = CollectStatManager::getInstance()->getStatRate(kOfflineCollect) / 100;
    // The thresholds differ in form: a FunctionLevel of 2 is not enough for AutoTap, but a
    // FunctionDetails of 2 is enough for GameSpeed.
    const std::pair<std::string, bool> bonuses[] = {
        {text("data_0089_02", percent), percent != 0},
        {text("ui_0101_05"), hasBuff(FunctionBuffType::AutoTap, [](const auto* buff) { return buff->FunctionLevel > 2; })},
        {text("ui_0101_04"), hasBuff(FunctionBuffType::GameSpeed, [](const auto* buff) { return buff->FunctionDetails >= 2; })},
    };
    // Goes upwards, so the first bonus is the lowest line: 566, 597, 628.
    float y = 566;
    for (const auto& [line, isActive] : bonuses) {
        auto* label = ui::addText(fill_, line, {.size = 22, .color = isActive ? Color::white : kInactive, .at = ui::at({kMiddle, y})});
        ui::addPicture(label, isActive ? kActiveSign : kInactiveSign, {.fit = {24, 24}, .at = ui::at(UIPoint::OnLeft, {-20, 0})});
        y += 31;
    }
}

void PopupOfflineReward::createWagonLine()
{
    auto* wagon = WagonController::getInstance();
    // Comes before getPayout, so that the amount shown is the one after saving. A zero payout adds
    // no line.
    wagon->saveRewardGold();
    const FloatsInteger gold = wagon->getPayout();
    if (gold.isZero()) return;
    ui::addText(fill_, text("ui_0101_06", gold.toString()), {.size = 26, .color = ui::kGold, .at = ui::at({kMiddle, kWagonY})});
}

// Just one button plays its light: the ad button until its ad is used, then Collect. A used ad
// button can no longer be tapped, while an unused one is set up again for its ad type.
void PopupOfflineReward::setBtnUI()
{
    const bool isWatched = adButton_->getAdViewType() == AdViewType::Used;
    if (!isWatched) adButton_->setAdButton(AdType::OfflineReward);
    (isWatched ? adButton_ : collectButton_)->stopAnimation();
    (isWatched ? collectButton_ : adButton_)->playAnimation("idle", true);
    if (isWatched) adButton_->setTouchEnabled(false);
}

void PopupOfflineReward::showAdv()
{
    // Blocks a second tap while the ad is being shown.
    adButton_->setTouchEnabled(false);
    // A non-zero result marks the ad as used. With 0 the type stays, and setBtnUI prepares the
    // button for another try. ifAlive covers a popup that is gone, isOnScene one that exists but
    // has left the scene.
    offline().showOffRewardAd(FloatsInteger(wood_), ifAlive(this, [this](int result) {
                                  if (result != 0) adButton_->setAdViewType(AdViewType::Used);
                                  if (isOnScene()) setBtnUI();
                              }));
}
