#pragma once

#include "ui/UIController.h"
#include "ui/popups/PopupInterface.h"

/// A popup without any content.
class SamplePopup : public PopupInterface {
public:
    static SamplePopup* create(std::string_view name, PopupLook look = {})
    {
        auto* popup = new SamplePopup(std::move(look));
        popup->init();
        popup->setName(name);
        return popup;
    }

    static SamplePopup* open(std::string_view name, PopupLook look = {.opening = ShowPopupType::Normal})
    {
        auto* popup = create(name, std::move(look));
        UIController::getInstance()->addPopup(popup, UIOrder::Popup, UITag::Pausing);
        return popup;
    }

    using PopupInterface::createBackButton, PopupInterface::createCloseButton, PopupInterface::createCloseButton2;
    using PopupInterface::createBasicPopupUI, PopupInterface::reloadBasicPopupUI;

    engine::Callback<void()> entered;
    bool showsItself = true;

private:
    using PopupInterface::PopupInterface;
    void createUI() override { entered(); }
    void setAction() override
    {
        if (showsItself) PopupInterface::setAction();
    }
};
