#pragma once

#include "foundation/DelegateList.h"

/// Selected means that the entry's screen is open; the UIMenuStateController never reports it.
enum class UIMenuState : int { Usable = 0, Locked = 1, Selected = 2 };

/// Shows whether a content is still locked, as reported by the UIMenuStateController. Its destruction ends its registration.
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
