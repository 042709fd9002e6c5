#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>

/// Which menus are open to the player, and which are still locked.
class UIMenuStateController : public Singleton<UIMenuStateController> {
public:
    void setMenuState(int contentId, bool locked)
    {
        locked_[contentId] = locked;
        PENDING("telling the menus");
    }
    bool isMenuState(int contentId) const { return !locked_.contains(contentId) || !locked_.at(contentId); }  ///< whether it is usable
    std::string getMenuDisabledMessage(int contentId) const;  ///< what unlocks it; empty for a content that is never locked

    void dailyReset() { locked_.clear(); }

private:
    std::map<int, bool> locked_;
};
