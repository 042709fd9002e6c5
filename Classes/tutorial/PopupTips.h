#pragma once

#include "ui/popups/PopupInterface.h"

/// A title over a text of help. Its data is a map with "title", "content" (which may carry marks) and the body's "height".
class PopupTips : public PopupInterface {
public:
    PopupTips() : PopupInterface({.layout = "res/dev/csb/popup/tips/Tips.csb"}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void updateHeight(float height);
};
