#pragma once

#include "menu/bottom/UIMenuBase.h"

/// One of the five buttons of the bottom bar.
class UIBottomMenu : public UIMenuBase {
public:
    static UIBottomMenu* create() { return engine::make<UIBottomMenu>(); }

    void setData(int mainMenu, std::string_view iconFormat);  ///< the format gets 1, or 2 while the button is selected
    int getMainMenu() const { return getMenuContentId(); }
    bool isSelected() const { return getMenuState() == UIMenuState::Selected; }
    void enterBoss(bool inBoss);  ///< during a boss fight, all buttons except the heroes' are closed

    void onMenuState(UIMenuState state) override;

private:
    std::string iconFormat_;
};
