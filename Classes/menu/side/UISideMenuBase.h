#pragma once

#include "engine/ui/Layout.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuDelegate.h"
#include "menu/UINoticeDelegate.h"

class AnimComponent;
class UINotice;
namespace engine {
class Text;
}

/// A button at the side of the play screen. It opens the popup of its content, shows the content's marks, and tells why it is locked.
class UISideMenuBase : public engine::Layout, public UINoticeDelegate, public UIMenuDelegate {
public:
    static constexpr engine::Size kSize{92, 80};
    static constexpr int kNoSide = -1;

    bool setSideMenu(SideMenu id, int side);  ///< called by the factory; false for an id without a button
    SideMenu getSideMenu() const { return SideMenu(getMenuContentId()); }
    bool hasBadge() const;
    bool isSeldomUsed() const;

    void onState(UINoticeState state) override;
    void onContentState(UINoticeState state) override;  ///< also unfolds its column
    void onMenuState(UIMenuState state) override;
    void onEnter() override;
    void onExit() override;

protected:
    virtual void setUI() {}         ///< called once, when it first enters the scene with its icon and title
    virtual void slotTouchEvent();  ///< called for a press while it is usable

    void setNotice(bool on);  ///< only the badge, not the content's mark
    AnimComponent* setAnim(std::string_view folder);
    engine::Text* getTitle() const { return title_; }  ///< null if its row has no title

private:
    struct Row;
    static const Row* findRow(SideMenu id);
    void press();

    const Row* row_ = nullptr;
    int side_ = kNoSide;
    bool isSetUp_ = false;
    engine::Sprite* icon_ = nullptr;
    engine::Text* title_ = nullptr;
    engine::Sprite* lock_ = nullptr;
    UINotice* badge_ = nullptr;
};
