#pragma once

#include "ui/popups/PopupInterface.h"

/// A help text with a title. Its data is a map with "title", "content" (which may have markup) and the body's "height".
class PopupTips : public PopupInterface {
public:
    PopupTips() : PopupInterface({.layout = "res/dev/csb/popup/tips/Tips.csb"}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void updateHeight(float height);
};
