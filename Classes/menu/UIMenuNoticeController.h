#pragma once

#include "engine/core/Pending.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "menu/UINoticeDelegate.h"

/// The marks that say that a menu has something new.
class UIMenuNoticeController : public Singleton<UIMenuNoticeController> {
public:
    void setNotice(int /*contentId*/, bool /*on*/) { PENDING("the menus"); }
    bool isNotice(int /*contentId*/) const
    {
        PENDING("the menus");
        return false;
    }
    void addNoticeDelegate(UINoticeDelegate*) { PENDING("the menus"); }  ///< it hears its state at once
    void removeNoticeDelegate(UINoticeDelegate*) { PENDING("the menus"); }
    void handle10077(const engine::ValueList& /*marks*/) { PENDING("the menus"); }  ///< each with "Id" and "State"
};
