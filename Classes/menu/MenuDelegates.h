#pragma once

#include "engine/core/Payload.h"

// How the parts of a menu screen talk to their owners. Every owner is an engine object: keep it as an engine::Weak.
// The owner of tabs, BMSubContentDelegate, stands with the tab bar in ui/widgets/SubContents.h.

/// The bottom menu's frame, as its content screen sees it.
class BottomMenuDelegate {
public:
    virtual ~BottomMenuDelegate() = default;
    virtual void loadComplete() = 0;   ///< the screen stands and may slide in
    virtual void closeComplete() = 0;  ///< it has closed and may go
};

/// A content screen, as its top panel and its body see it.
class BMContentDelegate {
public:
    virtual ~BMContentDelegate() = default;
    virtual void reloadUI(const engine::Payload& data) = 0;
    virtual void showTip(int contentId) = 0;
};

/// The owner of slots of which one can be chosen.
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
