/*
 * Shows one message with its text, its rewards and the buttons that fit its state. It remembers
 * the id and fetches the message from the mailbox on each reload, so a collected message is
 * redrawn from current data. The content is laid out upwards from the bottom edge: button,
 * rewards, text. The box is then sized to fit. Collecting and deleting go through the mailbox, and
 * on success the delegate hears of the change.
 */
#include "events/rewards/mail/PopupMessageDetail.h"

#include "engine/ui/ListView.h"
#include "events/rewards/MessageManager.h"
#include "items/screens/RewardItemSlot.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/AnswerLook.h"

#include <algorithm>

using namespace engine;

namespace {

const PopupClass<PopupMessageDetail> popupClass("PopupMessageDetail");

constexpr float kWidth = 580;
constexpr float kTitleHeight = 84;
constexpr float kFoot = 36;
constexpr Size kBody{510, 220};
constexpr float kLongestBody = 600;  // if there are no rewards below it
constexpr float kRewardsHeight = 166, kButtonHeight = 114;
constexpr float kSlot = 110, kSlotGap = 34;

MessageManager& mailbox() { return *MessageManager::getInstance(); }

}  // namespace

PopupMessageDetail::PopupMessageDetail() : ReportingPopup({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist"}, .box = {kWidth, 280}}) {}

void PopupMessageDetail::setData(const Payload& data)
{
    // Only the id is kept. Data without a message leaves it as it was, and reloadUI does nothing
    // if the mailbox has no message for it.
    if (const auto* message = data.as<MessageData>()) id_ = message->Id;
    reloadUI();
}

void PopupMessageDetail::reloadUI()
{
    const MessageData* message = mailbox().getData(id_);
    if (!message) return;
    if (content_) content_->remove();
    // Has no height of its own and sits on the bottom edge, so the positions inside count upwards
    // from there and stay valid when the box is resized below.
    content_ = ui::addBox(getBox(), {kWidth, 0}, {.at = UIPoint::BottomCenter});

    const bool showsRewards = !message->rewardItems.empty();
    if (showsRewards) addRewards(*message);
    addButton(*message);
    const float top = addBody(*message, showsRewards ? kBody.height : kLongestBody);
    // With rewards this is 316 + 220 + 84 = 620. Without them it runs from 454 for a short text to
    // 834 for the longest view.
    getBox()->setContentSize({kWidth, top + kTitleHeight});
    reloadBasicPopupUI(message->M_Subject);

    // The trashcan appears only once no rewards are held, which may be after a collect. The lookup
    // by name prevents a second one on a later reload.
    if (message->holdsRewards() || getTitlePlate()->getChild("btn_delete")) return;
    ui::addButton(getTitlePlate(),
                  {.picture = "res/dev/ui/common/icon/img/icon_trashcan.png",
                   .tap = {.sound = kDeleteSound},
                   .at = ui::at(UIPoint::Right, {-10, 0}),
                   .name = "btn_delete"},
                  [this] { deleteMessage(); });
}

/// Returns its upper edge. A text longer than the limit scrolls.
float PopupMessageDetail::addBody(const MessageData& message, float limit)
{
    // 36 + 114 = 150, or 316 if a row of rewards lies in between. It tests the item list, not
    // whether rewards are still held, because collected items stay visible.
    const float bottom = kFoot + kButtonHeight + (message.rewardItems.empty() ? 0 : kRewardsHeight);
    auto* view = ui::addScroll(content_, {}, {.at = ui::at({kWidth / 2, bottom}, {0.5f, 0})});
    auto* body = ui::addText(view, message.M_Body, {.size = 24, .area = {kBody.width, 0}, .align = AlignX::Left, .name = "lbl_body"});
    // With rewards the limit equals the minimum, so the view is exactly 220 high. Without them a
    // text of 400 gets 400, and one of 900 gets 600 and scrolls.
    const float needed = body->getContentSize().height, height = std::clamp(needed, kBody.height, limit);
    view->setContentSize({kBody.width, height});
    view->setInnerSize({kBody.width, needed});
    view->jumpToTop();
    ui::place(body, UIPoint::Left);
    return bottom + height;
}

void PopupMessageDetail::addRewards(const MessageData& message)
{
    ui::addPicture(content_, "res/dev/ui/menu/party/img/img_menu_party_string_vertical_01.png",
                   {.size = {kBody.width, 3}, .at = ui::at({kWidth / 2, kFoot + kButtonHeight + kRewardsHeight - 14})});

    // The last slot has no gap after it: three items take 3 * 144 - 34 = 398. Four would need 542,
    // so the row stops at 510 and scrolls sideways.
    const float width = std::min(kBody.width, float(message.rewardItems.size()) * (kSlot + kSlotGap) - kSlotGap);
    auto* row =
        ui::addList(content_, {width, kSlot + 20}, {.sideways = true, .gap = kSlotGap, .bounce = false, .at = ui::at({kWidth / 2, 212})});
    for (const MessageItemData& item : message.rewardItems) {
        auto* slot = ui::add(row, RewardItemSlot::create());
        slot->setData({.ItemCategory = item.ItemCategory, .ItemId = item.ItemId, .Quantity = std::to_string(item.Quantity)});
        // Collected rewards remain in the row, with grey icons.
        slot->setGray(Custom::UI::ICON, !message.holdsRewards());
    }
}

void PopupMessageDetail::addButton(const MessageData& message)
{
    const ui::Place place = ui::at({kWidth / 2, kFoot + 48});
    if (message.holdsRewards() && !message.rewardItems.empty()) {
        ui::addButton(content_,
                      {.look = ButtonLook::Green + ButtonLook::Long,
                       .caption = text("ui_0074"),
                       .tap = {.sound = ui::Sound::Receive},
                       .at = place,
                       .name = "btn_collect"},
                      [this] { collectMessage(); });
    } else {
        ui::addButton(content_,
                      {.look = AnswerLook::Leave + ButtonLook::Long, .caption = text("ui_mail_close"), .at = place, .name = "btn_ok"},
                      [this] { closePopup(); });
    }
}

void PopupMessageDetail::collectMessage()
{
    // The reload swaps the collect button for the close button, greys the icons and adds the
    // trashcan, provided the message no longer holds rewards.
    mailbox().collectMsg(id_, ui::waitFor(this, [this](MessageData*) {
                             report(UpType::Refresh, id_);
                             reloadUI();
                         }));
}

void PopupMessageDetail::deleteMessage()
{
    // A refused delete leaves the popup open and the row in place. Otherwise the row is reported
    // as removed before this popup closes.
    mailbox().deleteMsg(id_, ui::waitFor(this, [this](bool isDeleted) {
                            if (!isDeleted) return;
                            report(UpType::Remove, id_);
                            closeNow();
                        }));
}
