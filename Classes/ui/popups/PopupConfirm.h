#pragma once

#include "ui/popups/PopupInterface.h"

/// A question with a cancel and a confirm button; both close it after their callback.
/// Its data is a value map: "title", "content", "cancel" and "confirm" replace the standard texts.
class PopupConfirm : public PopupInterface {
public:
    static PopupConfirm* create() { return engine::make<PopupConfirm>(); }
    static PopupConfirm* ask(const engine::ValueMap& texts, Done confirmed, Done cancelled = {});  ///< creates and opens one
    PopupConfirm();

    void onConfirm(Done confirmed) { confirmed_ = std::move(confirmed); }
    void onCancel(Done cancelled) { cancelled_ = std::move(cancelled); }

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void answer(const Done& reaction);

    engine::ValueMap texts_;
    Done confirmed_;
    Done cancelled_;
};
