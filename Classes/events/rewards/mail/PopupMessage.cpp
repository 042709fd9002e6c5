/*
 * Shows the mailbox as a list of rows and keeps it in step with MessageManager. The popup requests
 * the list when it is given its data and appears once that request has been answered. A tap on a
 * row has the manager read the message, then opens the detail popup with the mailbox as its
 * delegate. Row and detail report back through updateUI, which redraws or removes a single row.
 * Rows keep the id of their message and look the rest up again, so the manager's list remains the
 * one source of message state.
 */
#include "events/rewards/mail/PopupMessage.h"

#include "app/TimeManager.h"
#include "engine/ui/ListView.h"
#include "events/rewards/mail/PopupMessageDetail.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/AnswerLook.h"

#include <algorithm>

using namespace engine;

namespace {

const PopupClass<PopupMessage> popupClass("PopupMessage");

// Must equal the name registered in PopupMessageDetail.cpp. It serves both to create the detail
// popup and to find an open one in onExit.
constexpr std::string_view kDetail = "PopupMessageDetail";
constexpr Size kFrame{600, 670};
constexpr Color kDone{166, 166, 166};

MessageManager& mailbox() { return *MessageManager::getInstance(); }

}  // namespace

// --- A row

bool SlotMessage::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    ui::onTap(this, [this] { readMessage(); }, {.inList = true});
    // A touch that starts on a row is left open to others too, such as the list that holds the
    // row.
    setSwallowTouches(false);
    return true;
}

void SlotMessage::setData(const MessageData& message)
{
    // The tag is how readMessage knows its message, and the name, such as "mail_12" for id 12, is
    // how updateUI finds the row. Both have to follow the id.
    setTag(message.Id);
    setName(format("mail_%d", message.Id));
    removeAll();

    // With items, only the rewards count: a message that was read but still holds its gift stays
    // white. Without items, being read is enough to grey it.
    const bool isDone = message.ItemCount > 0 ? !message.holdsRewards() : message.isRead();
    const Color color = isDone ? kDone : Color::white;
    ui::addPicture(this, isDone ? "res/dev/ui/popup/img/img_inbox_list_02.png" : "res/dev/ui/popup/img/img_inbox_list_01.png",
                   {.size = kSize, .border = 20});
    ui::addPicture(
        this, message.holdsRewards() ? "res/dev/ui/common/icon/img/icon_giftbox_01.png" : "res/dev/ui/common/icon/img/icon_mail_01.png",
        {.fit = {52, 52}, .at = ui::at({48, kSize.height / 2})})
        ->setOpacity(isDone ? 110 : 255);
    ui::addText(this, message.M_Subject,
                {.size = 26,
                 .color = color,
                 .area = {320, 72},
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Left, {86, 0})});
    auto* age = ui::addText(this, "",
                            {.size = 20,
                             .color = color,
                             .area = {126, 60},
                             .align = AlignX::Right,
                             .alignY = AlignY::Center,
                             .at = ui::at(UIPoint::Right, {-22, 0})});
    // Captures the sent time by itself, not the message, as the timer goes on after this call has
    // returned.
    ui::repeatEvery(age, 1, [age, sentAt = message.CreatedAt] { age->setString(TimeManager::getInstance()->getGlobalAfterTime(sentAt)); });
}

// Looks the message up again by tag once the answer is there. If it is gone, no detail opens, but
// the owner is still told. That call stays last because updateUI removes this very row when the
// mailbox no longer has its message.
void SlotMessage::readMessage()
{
    mailbox().readMsg(getTag(), ui::waitFor(this, [this](MessageData*) {
                          MessageData* message = mailbox().getData(getTag());
                          auto* detail = message ? dynamic_cast<ReportingPopup*>(PopupCreator::createPopup(kDetail, message)) : nullptr;
                          if (detail) detail->setUpdateUIDelegate(owner_.get());
                          if (owner_) owner_->updateUI(UpType::Refresh, getTag());
                      }));
}

// --- The mailbox

PopupMessage::PopupMessage()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist"}, .dimming = 0.75f, .backgroundCloses = false, .box = {660, 900}})
{
}

void PopupMessage::createUI()
{
    reloadBasicPopupUI(text("ui_0070"));
    auto* frame = ui::addPicture(getBox(), "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                 {.size = kFrame, .border = 13, .at = ui::at(UIPoint::TopCenter, {0, -84})});
    // The view is 640 high, enough for six whole rows (6 * 88 + 5 * 10 = 578); more have to be
    // scrolled.
    list_ = ui::addList(frame, {SlotMessage::kSize.width, kFrame.height - 30}, {.gap = 10, .name = "list_mail"});

    emptyView_ = ui::addBox(frame, kFrame, {.name = "no_mail"});
    ui::addPicture(emptyView_, "res/dev/ui/common/icon/img/icon_mail_01.png", {.scale = 1.4f, .at = ui::at(UIPoint::Center, {0, 40})});
    ui::addText(emptyView_, text("ui_0073_04"), {.size = 24, .color = kDone, .at = ui::at(UIPoint::Center, {0, -40})});

    const auto deleteMessages = [this] { mailbox().deleteAllMsg(ui::waitFor(this, [this](const auto& left) { reloadUI(left); })); };
    deleteButton_ = ui::addButton(getBox(),
                                  {.look = ButtonLook::Yellow + ButtonLook::Bigger,
                                   .caption = text("ui_0099"),
                                   .tap = {.sound = PopupMessageDetail::kDeleteSound},
                                   .at = ui::atShare(UIPoint::BottomCenter, {-0.22f, 0.045f}),
                                   .name = "btn_delete_read"},
                                  deleteMessages);
    ui::onDisabledTap(deleteButton_, [] { SimpleNotification::showNoti(text("ui_0099_04")); });
    ui::addButton(getBox(),
                  {.look = AnswerLook::Leave + ButtonLook::Bigger,
                   .caption = text("ui_mail_close"),
                   .at = ui::atShare(UIPoint::BottomCenter, {0.22f, 0.045f}),
                   .name = "btn_close"},
                  [this] { closePopup(); });
}

// Both outcomes end in the same callback: the fallback passes an empty list, so the popup still
// opens and shows its empty view. As setAction does nothing, show() here is what makes it appear,
// and it is skipped if the popup has left the scene by then.
void PopupMessage::setData(const Payload&)
{
    const Callback<void(const MessageManager::Messages&)> open = ifAlive(this, [this](const MessageManager::Messages& messages) {
        if (!isOnScene()) return;
        reloadUI(messages);
        show(ShowPopupType::InOut);
    });
    mailbox().setPageNo(1);
    mailbox().getListAll(ui::orElse(open, [open] { open({}); }));
}

void PopupMessage::reloadUI(const MessageManager::Messages& messages)
{
    list_->removeAll();
    for (const MessageData* message : messages) {
        auto* row = ui::add(list_, SlotMessage::create());
        row->setDelegate(this);
        row->setData(*message);
    }
    list_->jumpToTop();
    setButtons();
}

void PopupMessage::setButtons()
{
    // Unclaimed rewards protect a message from counting here, even if it was read. One deletable
    // message is enough to enable the button.
    const auto isDeletable = [](const MessageData* message) { return message->isRead() && !message->holdsRewards(); };
    emptyView_->setVisible(list_->getCount() == 0);
    deleteButton_->setTouchEnabled(list_->getCount() > 0 && std::ranges::any_of(mailbox().getMessageList(), isDeletable));
}

void PopupMessage::updateUI(UpType kind, const Payload& id)
{
    // A removed message and one the mailbox no longer knows both give null, and so lose their row.
    // If no row has this id, only the button and the empty view are updated.
    const MessageData* message = kind == UpType::Remove ? nullptr : mailbox().getData(int(id.number()));
    if (auto* row = list_->getChild<SlotMessage>(format("mail_%d", id.number()))) {
        if (message)
            row->setData(*message);
        else
            list_->removeItem(list_->getIndex(row));
    }
    setButtons();
}

void PopupMessage::onExit()
{
    if (isClosing()) {  // but not if it goes together with its scene
        UIMenuNoticeController::getInstance()->send10077();
        if (auto* detail = UIController::getInstance()->findPopup(kDetail)) detail->closeNow();
    }
    // Runs however the popup ends, so the next mailbox starts from a new request.
    mailbox().removeAllData();
    PopupInterface::onExit();
}
