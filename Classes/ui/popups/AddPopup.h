#pragma once

#include "ui/UIController.h"

/// Names a new popup and puts it on the screen: for popups that the popup factory doesn't make.
template <class T>
T* addNamedPopup(T* popup, std::string_view name, int order = UIOrder::Popup, int tag = UITag::Pausing, bool asPopup = true)
{
    if (!popup) return nullptr;
    popup->setName(name);
    if (asPopup) {
        UIController::getInstance()->addPopup(popup, order, tag);
    } else {
        UIController::getInstance()->addMenuUI(popup, order, tag);
    }
    return popup;
}
