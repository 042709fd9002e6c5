#pragma once

#include "ui/popups/PopupInterface.h"

/// Presents a content that has just opened. Its data is the content's record; a tap anywhere closes it.
class PopupContentNotice : public PopupInterface {
public:
    static PopupContentNotice* create() { return engine::make<PopupContentNotice>(); }
    PopupContentNotice() : PopupInterface({.dimming = 0.88f}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;
    void setAction() override;

private:
    engine::Node* showcase_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Text* description_ = nullptr;
};
