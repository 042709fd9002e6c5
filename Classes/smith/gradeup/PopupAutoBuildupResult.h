#pragma once

#include "ui/popups/PopupInterface.h"

/// The pieces that the automatic build-up has just raised, the best first.
class PopupAutoBuildupResult : public PopupInterface {
public:
    PopupAutoBuildupResult() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_inventory.plist"}, .dimming = 0.9f}) {}

protected:
    void createUI() override;
};
