#pragma once

#include "menu/MenuIds.h"

#include <map>

/// What the bottom menu remembers between openings. Rules can read and change it; the BottomMenuController is derived from it.
class MenuMemory {
public:
    /// The open menu. If it is set while none is open, the next stage screen opens with it.
    static int getBottomMenu() { return bottomMenu_; }
    static void setBottomMenu(int menu) { bottomMenu_ = menu; }

    // The tab with which a menu opens. Setting None as the content restores the default tab.
    static int getInitSubMenuContent(int menu);
    static int getSubMenuContent(int menu);
    static void setSubMenuContent(int menu, int content);

    /// The next press of that button leads directly to a content that has just been unlocked.
    static void setPendingTarget(int button, int content) { pendingTargets_[button] = content; }
    static int takePendingTarget(int button);  ///< the button itself if there is none

protected:
    static void forget();

private:
    static inline int bottomMenu_ = MainMenu::None;
    static inline std::map<int, int> pendingTargets_;
    static inline std::map<int, int> lastTabs_;
};
