#pragma once

#include "menu/MenuIds.h"

#include <map>

/// What the bottom menu remembers from one opening to the next. The rules ask and tell it; the BottomMenuController is one, too.
class MenuMemory {
public:
    /// The open menu. Set while none is open, it is the one that the next stage screen opens with.
    static int getBottomMenu() { return bottomMenu_; }
    static void setBottomMenu(int menu) { bottomMenu_ = menu; }

    // The tab that a menu opens on. With None as the content, that is its default tab again.
    static int getInitSubMenuContent(int menu);
    static int getSubMenuContent(int menu);
    static void setSubMenuContent(int menu, int content);

    /// The next press of that button goes straight to a content that has just been unlocked.
    static void setPendingTarget(int button, int content) { pendingTargets_[button] = content; }
    static int takePendingTarget(int button);  ///< the button itself when there is none

protected:
    static void forget();

private:
    static inline int bottomMenu_ = MainMenu::None;
    static inline std::map<int, int> pendingTargets_;
    static inline std::map<int, int> lastTabs_;
};
