#pragma once

#include "engine/ui/Widget.h"
#include "menu/UINoticeDelegate.h"

#include <string>

class AnimComponent;
class UINotice;

namespace engine {
class Button;
class Sprite;
class Text;
}  // namespace engine

/// One tab at the top of a menu's body, centred on its position: selected, unselected or locked, with a red dot if its content has news.
/// Its id is the content's id. It has no look until setMenuUI().
class UISubMenuBase : public engine::Node, public UINoticeDelegate {
public:
    static UISubMenuBase* create() { return engine::make<UISubMenuBase>(); }

    void setData(int subMenu);
    int getSubMenu() const { return getNoticeContentId(); }
    void addTouchEvent(engine::Callback<void(engine::Widget*, engine::Widget::Phase)> listener);
    void setMenuUI(int selected);  ///< the selected tab takes no touches
    void confirmNoticeUI();        ///< the player has opened it
    engine::Text* getLabel() const { return label_; }

    void onState(UINoticeState state) override;

    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    struct Look;
    void showLook(const Look& look);

    engine::Button* button_ = nullptr;
    AnimComponent* flash_ = nullptr;
    engine::Text* label_ = nullptr;
    engine::Sprite* lock_ = nullptr;
    UINotice* notice_ = nullptr;
    std::string caption_;
};
