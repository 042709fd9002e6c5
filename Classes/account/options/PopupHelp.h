#pragma once

#include "ui/popups/PopupInterface.h"

/// Support: each topic starts an e-mail that contains the player and the device.
class PopupHelp : public PopupInterface {
public:
    static PopupHelp* create() { return engine::make<PopupHelp>(); }
    PopupHelp() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist"}}) {}

protected:
    void createUI() override;

private:
    static CustomUI* createHelpSlot(int topic, engine::Size size);
    static void showHelp(int topic);
};
