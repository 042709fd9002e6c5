#pragma once

#include "events/rewards/MessageManager.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/popups/PopupInterface.h"

/// A row of the mailbox. A tap reads its message and opens it.
class SlotMessage : public engine::Layout {
public:
    static constexpr engine::Size kSize{560, 88};

    static SlotMessage* create() { return engine::make<SlotMessage>(); }
    bool init() override;

    void setDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    void setData(const MessageData& message);  ///< its id becomes the tag

private:
    void readMessage();

    engine::Weak<UpdateUIDelegate> owner_;
};

/// The mailbox. Its rows and the open message report the id of a message that has changed or was removed.
class PopupMessage : public PopupInterface, public UpdateUIDelegate {
public:
    PopupMessage();
    static PopupMessage* create() { return engine::make<PopupMessage>(); }

    void updateUI(UpType kind, const engine::Payload& id) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload&) override;
    void setAction() override {}  ///< it appears once the list has arrived

private:
    void reloadUI(const MessageManager::Messages& messages);
    void setButtons();

    engine::ListView* list_ = nullptr;
    engine::Node* emptyView_ = nullptr;
    CustomButton* deleteButton_ = nullptr;
};
