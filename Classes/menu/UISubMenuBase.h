#pragma once

#include "engine/core/Pending.h"
#include "engine/ui/Widget.h"

/// One tab at the top of a menu's body.
class UISubMenuBase : public engine::Widget {
public:
    static UISubMenuBase* create() { return engine::make<UISubMenuBase>(); }

    void setData(int subMenu)
    {
        subMenu_ = subMenu;
        PENDING("the tab's picture and label");
    }
    int getSubMenu() const { return subMenu_; }
    void setMenuUI(int /*selected*/) { PENDING("the pressed, normal and disabled look"); }
    void confirmNoticeUI() { PENDING("the red dot"); }
    void addTouchEvent(engine::Callback<void(engine::Widget*, Phase)> listener)
    {
        setTouchEnabled(true);
        onTouch(std::move(listener));
    }

private:
    int subMenu_ = 0;
};
