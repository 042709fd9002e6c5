#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <map>

/// Which bottom menu is open, and which tab each menu showed last.
class BottomMenuController : public Singleton<BottomMenuController> {
public:
    static constexpr int kNone = -1;

    int getBottomMenu() const { return bottomMenu_; }
    void setBottomMenu(int menu) { bottomMenu_ = menu; }
    int getContentID() const { return contentId_; }
    void setContentID(int content) { contentId_ = content; }

    /// With kNone as the content, the menu opens on its default tab next time.
    void setSubMenuContent(int menu, int content)
    {
        if (menu != kNone) lastTabs_[menu] = content;
    }
    int getSubMenuContent(int menu) const { return lastTabs_.contains(menu) ? lastTabs_.at(menu) : kNone; }

    bool back()  ///< false when no menu is open
    {
        PENDING("the menu's frame");
        return false;
    }
    void clear() { PENDING("the menu's frame"); }  ///< when a scene is left
    void dailyReset() { *this = {}; }

private:
    int bottomMenu_ = kNone;
    int contentId_ = kNone;
    std::map<int, int> lastTabs_;
};
