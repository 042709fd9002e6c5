#pragma once

#include "ui/popups/PopupInterface.h"

/// A standard box with plates to tap, two in a row. It is as high as they need; if there are too many, they scroll.
class TwoColumnPopup : public PopupInterface {
protected:
    TwoColumnPopup(engine::Size box, float dimming)
        : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_option.plist"}, .dimming = dimming, .box = box})
    {
    }

    static CustomUI* createPlate(std::string_view name, std::string_view caption, bool lit);
    static void light(CustomUI* plate, bool lit);
    void layOut(const std::vector<CustomUI*>& plates);  ///< call it once; all must have the same size
};
