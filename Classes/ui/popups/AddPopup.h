#pragma once

#include "ui/UIController.h"

/// For PopupCreator's own files: names a new popup and puts it on the screen.
template <class T>
T* addNamedPopup(T* popup, std::string_view name, int order, int tag, bool asPopup)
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
