/*
 * Offers the rewards of beginner events and lets the player collect them. offer() puts an entry
 * for each listed event into the popup queue, and the popup is created when its entry is run.
 * createUI builds the fixed parts with the collect button disabled; setData then fills in the
 * event and decides whether the button may work. Collecting asks the server and passes the granted
 * rewards on to a reward popup.
 */
#include "events/rewards/popups/PopupEventReward.h"

#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "engine/ui/ListView.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PopupRewardItem.h"
#include "net/V2Type.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr std::string_view kName = "PopupEventReward";
const PopupClass<PopupEventReward> popupClass(kName);

constexpr Size kBanner{600, 240};

}  // namespace

void SlotEventReward::setData(const DB::Struct::EventContent::RewardData& reward)
{
    setContentSize(kSize);
    // Lets setData be called again on the same slot without doubling its pictures.
    removeAll();
    ui::addPicture(this, "res/dev/ui/popup/event/img/img_bg_event_beginner_02.png", {.size = kSize, .border = 30});
    ui::addText(this, descriptText(reward.DetailsText),
                {.size = 24, .area = {400, 110}, .align = AlignX::Left, .alignY = AlignY::Center, .at = ui::at(UIPoint::Left, {30, 0})});

    auto* slot =
        ui::addPicture(this, "res/dev/ui/popup/event/img/img_slot_event_beginner_01.png", {.at = ui::at(UIPoint::Right, {-22, 0})});
    const std::string icon = UserResourceManager::getInstance()->getItemIconPath(reward.ItemCategory, reward.ItemId);
    ui::addPicture(slot, Custom::resolvePicture(this, icon, Custom::Source::File),
                   {.fit = {72, 72}, .at = ui::at(UIPoint::Center, {0, 6})});
    ui::addText(slot, std::to_string(reward.Quantity), {.size = 24, .at = ui::at(UIPoint::BottomCenter, {0, 3})});
}

void PopupEventReward::offer()
{
    // Each entry gets its own name, such as "PopupEventReward 3". isComplete is tested inside the
    // callback, so an event completed while it waited opens nothing. The callback holds a plain
    // pointer, so the event data must outlive the entry.
    for (const auto* event : GameContentManager::getInstance()->getContentCompleteRewardList()) {
        const auto open = [event] { return event->isComplete ? nullptr : PopupCreator::createPopup(kName, event); };
        UIController::getInstance()->getQueue().add(format("%s %d", kName, event->Id), open);
    }
}

PopupEventReward::PopupEventReward()
    : PopupInterface({.sheets = {"res/dev/ui/popup/sheet_popup_event.plist"}, .dimming = 0.75f, .box = {660, 980}})
{
}

void PopupEventReward::createUI()
{
    reloadBasicPopupUI(text("ui_0135"), 32);
    createCloseButton2()->setName("btn_close");
    banner_ = ui::addBox(getBox(), kBanner, {.at = ui::at(UIPoint::TopCenter, {0, -84})});
    // Order 1 keeps the text above the event picture, which setData adds to the same banner later.
    ui::addText(banner_, text("ui_0135_01"),
                {.size = 26,
                 .color = Color{250, 228, 117},
                 .outline = 3,
                 .area = {kBanner.width - 40, 76},
                 .align = AlignX::Center,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::TopCenter, {0, -4}),
                 .order = 1});
    // Room for exactly three rows and the two gaps between them: 3 * 136 + 2 * 8 = 424.
    list_ = ui::addList(getBox(), {SlotEventReward::kSize.width, 3 * SlotEventReward::kSize.height + 16},
                        {.gap = 8, .bounce = false, .at = ui::at(UIPoint::BottomCenter, {0, 214})});
    collectButton_ = ui::addButton(getBox(),
                                   {.look = ButtonLook::Green + ButtonLook::Long,
                                    .caption = text("ui_0074"),
                                    .at = ui::at(UIPoint::BottomCenter, {0, 96}),
                                    .name = "btn_collect"},
                                   [this] { collect(); });
    // Stays off until setData has an event. collect() relies on this, as it uses event_ without a
    // check.
    collectButton_->setTouchEnabled(false);
}

void PopupEventReward::setData(const Payload& event)
{
    event_ = event.as<DB::Struct::EventContent::InfoData>();
    if (!event_) return;
    if (!event_->BGImage.empty()) ui::addPicture(banner_, event_->BGImage, {.fit = kBanner});
    // Goes backwards, so the last reward of the data comes first in the list.
    for (auto reward = event_->rewardList.rbegin(); reward != event_->rewardList.rend(); ++reward) {
        ui::add(list_, SlotEventReward::create())->setData(**reward);
    }
    // The player must have got beyond the zone: for Zone 10 a highest zone of 10 is not enough, 11
    // is. Until then a line names the zone. A completed event that was earned has neither that
    // line nor a working button.
    const bool isEarned = event_->Zone < StageController::getInstance()->getHighZoneNum();
    collectButton_->setTouchEnabled(!event_->isComplete && isEarned);
    if (isEarned) return;
    ui::addText(getBox(), text("ui_0135_05", event_->Zone), {.size = 24, .at = ui::at(UIPoint::OnBottom, {0, 62}), .name = "lbinfo"});
}

/// The rewards are shown even if this popup has gone meanwhile.
void PopupEventReward::collect()
{
    // No owner is passed, and the callback holds this popup weakly, so the answer is handled
    // either way. A non-zero answer changes nothing and leaves the popup open.
    ui::request(nullptr, GameServer::V2Type::DoUserTutorial, {{"ContentTutorialId", event_->ContentTutorialId}},
                [self = Weak<PopupEventReward>(this)](const ServerAnswer& answer) {
                    if (answer != 0) return;
                    auto* rewards = PopupCreator::createRewardPopup(answer.rewards.take(), {.onTop = true});
                    if (!self) return;
                    // The reward popup gets this one as its parent. If none was created, there is
                    // nothing to wait for and this popup closes at once.
                    if (rewards)
                        rewards->setParentPopup(self.get());
                    else
                        self->closeNow();
                });
}
