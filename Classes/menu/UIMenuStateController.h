#pragma once

#include "foundation/Singleton.h"
#include "menu/UIMenuDelegate.h"

#include <map>
#include <string>

namespace DB::Struct {
struct ContentData;
}

/// Which menus are open to the player, and which are still locked. A content that the catalogue never locks is usable.
class UIMenuStateController : public Singleton<UIMenuStateController> {
public:
    bool isMenuState(int contentId) const;                    ///< whether it is usable
    std::string getMenuDisabledMessage(int contentId) const;  ///< how to unlock it; empty for a content that is never locked

    void setMenuState(int contentId, bool locked);
    void initUserContent(int zone);                                   ///< opens everything up to this zone, without notices
    void releaseUserContent(const DB::Struct::ContentData* content);  ///< reads its state from the catalogue again
    void releaseUserContentMenu(int contentId);                       ///< opens a menu that leads to a released content

    void addUIMenuDelegate(UIMenuDelegate* delegate);  ///< tells it the state at once
    void removeUIMenuDelegate(UIMenuDelegate* delegate) { delegates_.remove(delegate); }
    void removeAllUIMenuDelegate() { delegates_.clear(); }

    void dailyReset();

private:
    void tell(UIMenuDelegate& delegate) const;

    DelegateList<UIMenuDelegate> delegates_;
    std::map<int, bool> locked_;
};
