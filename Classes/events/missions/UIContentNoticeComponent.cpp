/*
 * Shows tappable notices on a layer of the menu UI, one for new content in the lower middle and a
 * stack of zone rewards at the right edge. Tapping the content notice opens its popup and moves on
 * to the next waiting content. Tapping a reward asks the server first, and its notice goes only
 * after a successful answer. Both paths share busy_, which ignores further taps until the request
 * or popup is over.
 */
#include "events/missions/UIContentNoticeComponent.h"

#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "engine/skeleton/Skeleton.h"
#include "foundation/FindComponent.h"
#include "items/screens/PopupRewardItem.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<UIContentNoticeComponent> componentClass("UIContentNoticeComponent");

constexpr Vec2 kIconShift{-35, 0};
constexpr Size kIcon{68, 68};
constexpr float kStackBottom = 345;  // above the smithy
constexpr float kStackGap = 5;
constexpr float kAboveRewards = 0.7f;  // in fractions of the height, for the toast that comes with the rewards

}  // namespace

void UIContentNoticeComponent::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    addListener(MenuEvent::ContentsReleased, [this] { showContentNotice(); });
    complete();
}

void UIContentNoticeComponent::createUI()
{
    auto* layer = Layout::create(UIController::getInstance()->getMenuUISize());
    layer->setName("UIContentNotice");
    layer->setAnchorPoint({0, 0});
    UIController::getInstance()->addMenuUI(layer, UIOrder::Stage);
    layer_ = layer;
}

void UIContentNoticeComponent::stayBusyWhile(PopupInterface* popup)
{
    // A null popup, as after a refused reward, lowers the flag at once. Otherwise it stays up
    // until the popup leaves the scene, and the callback is guarded because the popup may outlive
    // this component.
    busy_ = popup && popup->isOnScene();
    if (busy_) popup->onExitEvent(ifAlive(this, [this] { busy_ = false; }));
}

// --- A content was opened

void UIContentNoticeComponent::showContentNotice()
{
    const auto& waiting = UIMenuNoticeController::getInstance()->getGameContentNoticeMap();
    // Only one content notice is shown at a time, and the others wait in the controller's map.
    if (!layer_ || contentNotice_ || waiting.empty()) return;
    const auto& [contentId, content] = *waiting.begin();

    auto* notice = CustomUI::create();
    notice->setName("btn_new_content");
    notice->setTag(contentId);
    notice->setButton("res/dev/ui/common/base/img/img_zhujiem_xingongnengkaiqi_di.png");
    contentNotice_ = ui::add(layer_.get(), notice, ui::atShare(UIPoint::Center, {0, -0.34f}, {20, 0}));

    notice->setAnimation("res/local/spine/notification_new/", "");
    notice->setPoint(Custom::UI::ANIMATION, UIPoint::Center, {}, kIconShift);
    notice->playAnimation("idle", true);
    ui::addPicture(notice, content->Icon, {.fit = kIcon, .at = ui::at(UIPoint::Center, kIconShift), .order = UIOrder::Topmost});
    ui::addPicture(notice, "res/local/sprite/side_notice/img/icon_new.png",
                   {.at = ui::at(UIPoint::Center, {42, 0}), .order = UIOrder::Topmost, .name = "spNew"});
    // The id is copied because openContent removes the map entry it came from.
    ui::onTap(notice, ifAlive(this, [this, id = contentId] { openContent(id); }));
}

void UIContentNoticeComponent::openContent(int contentId)
{
    if (busy_) return;
    stayBusyWhile(PopupCreator::createPopup("PopupContentNotice", GameContentManager::getInstance()->getContentData(contentId)));
    // The handle is emptied along with the removal, since showContentNotice does nothing while it
    // is set.
    std::exchange(contentNotice_, {})->remove();

    auto* notices = UIMenuNoticeController::getInstance();
    // The entry has to go before the notices are shown again, or the same content would still be
    // waiting.
    notices->removeGameContentNoticeMap(contentId);
    notices->showGameContentNotice();
}

// --- A zone's reward is waiting

void UIContentNoticeComponent::showRewardNotice()
{
    if (!layer_) return;
    for (const auto& [zone, record] : StageController::getInstance()->getEnabledCollectStageRewardMap()) {
        // Zones that already have a notice are skipped, so the method can be called again whenever
        // rewards are added.
        if (rewardNotices_.contains(zone)) continue;
        auto* notice = CustomUI::create();
        notice->setName(format("btn_zone_reward_%d", zone));
        notice->setButton("res/local/sprite/side_notice/img/img_bg_sidenotice_01.png");
        rewardNotices_[zone] = ui::add(layer_.get(), notice);

        ui::addPicture(notice, "res/local/sprite/side_notice/img/icon_reward_stage_big.png", {.at = ui::at(UIPoint::Center, {0, 10})});
        ui::addText(notice, text("data_0022_02", zone), {.size = 18, .at = ui::atShare(UIPoint::BottomCenter, {0, 0.1f})});
        ui::onTap(notice, ifAlive(this, [this, zone = zone] { claimReward(zone); }));
    }
    // The new notices have no position yet. Placing the whole stack at once also fits a lower zone
    // in beneath the existing ones.
    setRewardNoticeUI();
}

void UIContentNoticeComponent::setRewardNoticeUI()
{
    // The map is ordered by zone, so the lowest zone sits at the bottom. With notices 80 high, the
    // stack runs 345, 430, 515.
    float y = kStackBottom;
    for (const auto& [zone, notice] : rewardNotices_) {
        ui::place(notice, ui::at(UIPoint::BottomRight, {0, y}));
        y += notice->getContentSize().height + kStackGap;
    }
}

// The rewards are shown even if the notices have gone meanwhile.
void UIContentNoticeComponent::claimReward(int zone)
{
    // Tests and raises the flag in one step, so a second tap can't send another request while the
    // first is pending.
    if (std::exchange(busy_, true)) return;
    const auto answered = [self = Weak<UIContentNoticeComponent>(this), zone](const ServerAnswer& answer) {
        PopupRewardItem* popup = nullptr;
        if (answer == 0) {
            SimpleNotification::showNotiPosY(text("data_0022_08", zone), kAboveRewards, ui::Sound::GoodNews);
            popup = PopupCreator::createRewardPopup(answer.rewards.take());
            // The zone leaves the controller's map, from which showRewardNotice would otherwise
            // build its notice again.
            StageController::getInstance()->clearEnabledCollectStageRewardMap(zone);
        }
        if (!self) return;
        // Called for a refusal too, where the null popup frees the notices for another tap.
        self->stayBusyWhile(popup);
        if (answer == 0) self->removeRewardNotice(zone);
    };
    // The fallback lowers busy_, because without an answer nothing else would and all notices
    // would stay dead.
    StageController::getInstance()->rewardStageClear(zone, 0, ui::orElse(answered, ifAlive(this, [this] { busy_ = false; })));
}

void UIContentNoticeComponent::removeRewardNotice(int zone)
{
    // The map holds plain pointers to nodes of the layer, so they may be used only while the layer
    // exists.
    if (!layer_ || !rewardNotices_.contains(zone)) return;
    // Extracting takes the entry out of the map and still yields its node for removal. The rest
    // then close the gap: of three at 345, 430 and 515, removing the second moves the third down
    // to 430.
    rewardNotices_.extract(zone).mapped()->remove();
    setRewardNoticeUI();
}
