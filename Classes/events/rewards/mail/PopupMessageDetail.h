#pragma once

#include "ui/popups/ReportingPopup.h"

struct MessageData;

/// The message in its data: its text and its rewards, with buttons to collect and to delete.
class PopupMessageDetail : public ReportingPopup {
public:
    static constexpr ui::Sound kDeleteSound{1206};

    PopupMessageDetail();
    static PopupMessageDetail* create() { return engine::make<PopupMessageDetail>(); }

protected:
    void createUI() override { reloadBasicPopupUI(text("ui_0070")); }
    void setData(const engine::Payload& data) override;

private:
    void reloadUI();
    float addBody(const MessageData& message, float limit);
    void addRewards(const MessageData& message);
    void addButton(const MessageData& message);  ///< collects the rewards if there are any, otherwise closes the popup
    void collectMessage();
    void deleteMessage();

    int id_ = 0;
    engine::Node* content_ = nullptr;
};
