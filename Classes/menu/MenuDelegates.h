#pragma once

#include "engine/core/Payload.h"

// How the parts of a menu screen talk to their owners. Every owner is an engine object: keep it as an engine::Weak.
// BMSubContentDelegate, the owner of tabs, is in ui/widgets/SubContents.h, with the tab bar.

/// The bottom menu's frame, as its content screen sees it.
class BottomMenuDelegate {
public:
    virtual ~BottomMenuDelegate() = default;
    virtual void loadComplete() = 0;   ///< the screen is complete and may slide in
    virtual void closeComplete() = 0;  ///< the screen has closed and may be removed
};

/// A content screen, as its top panel and its body see it.
class BMContentDelegate {
public:
    virtual ~BMContentDelegate() = default;
    virtual void reloadUI(const engine::Payload& data) = 0;
    virtual void showTip(int contentId) = 0;
};

/// The owner of slots, one of which can be selected.
class SelectDelegate {
public:
    virtual ~SelectDelegate() = default;
    virtual void setSelectedUI(const engine::Payload& record) = 0;
};

/// The owner of a panel that can be pushed aside.
class SlideDelegate {
public:
    enum class SlideType : int { Hide = 0, Previous = 1, Next = 2 };

    virtual ~SlideDelegate() = default;
    virtual void slide(SlideType type) = 0;
};
