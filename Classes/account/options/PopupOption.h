#pragma once

#include "account/options/BMOptionSlotBase.h"
#include "account/options/OptionGroupUI.h"
#include "ui/popups/PopupInterface.h"

class NicknameChange;

/// The option menu: the player's data, the nickname change, the logout, and a grid of slots.
/// The setting "option.menu" selects the slots: "standard" (the default), "global" for the other edition's, or "all" for both.
class PopupOption : public PopupInterface, public OptionUIUpdateDelegate {
public:
    static PopupOption* create() { return engine::make<PopupOption>(); }
    PopupOption();

    void updateOptionUI() override;
    void closeBack(bool close) override;  ///< closes the keyboard first

    static bool versionCheck(std::string_view version, std::string_view other);  ///< whether the other is newer

protected:
    void createUI() override;

private:
    void createFrame();
    void setUI();
    void updateUI();
    void createOptionSlot();
    static void showLogoutPopup();
    static void logout();

    OptionGroupUI id_;
    OptionGroupUI createDay_;
    OptionGroupUI nickname_;
    OptionGroupUI account_;
    NicknameChange* nicknameChange_ = nullptr;  // null if the layout has no field for it
    std::vector<BMOptionSlotBase*> slots_;
};
