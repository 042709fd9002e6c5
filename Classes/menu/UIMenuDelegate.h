#pragma once

#include "foundation/DelegateList.h"

/// Selected is an entry whose screen is open; the UIMenuStateController never tells it.
enum class UIMenuState : int { Usable = 0, Locked = 1, Selected = 2 };

/// Shows whether one content is still locked, as the UIMenuStateController tells it. Its end ends its registration.
class UIMenuDelegate : public Delegate {
public:
    virtual void onMenuState(UIMenuState state) = 0;

    int getMenuContentId() const { return contentId_; }

protected:
    ~UIMenuDelegate() = default;
    void setMenuContentId(int id) { contentId_ = id; }

private:
    int contentId_ = 0;
};
