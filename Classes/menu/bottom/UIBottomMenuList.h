#pragma once

#include "engine/scene/Node.h"

#include <vector>

class UIBottomMenu;

/// The bar of the five main-menu buttons. It keeps the button of the open menu selected, and closes that menu on MenuEvent::Close.
class UIBottomMenuList : public engine::Node {
public:
    static UIBottomMenuList* create() { return engine::make<UIBottomMenuList>(); }
    bool init() override;

    // All three do nothing while the menu slides.
    void changeMenu(int target, const engine::Payload& data = {});  ///< closes the menu instead, when the target's button is selected
    void initMenu(int target, const engine::Payload& data = {});    ///< reloads it instead
    void closeMenu();

    /// The arrow to a new menu goes with the game, but comes again with each start while its lesson is due.
    static void pointToLessons();

    void enterBoss(bool inBoss);
    bool getBottomMenu() const { return active_; }  ///< whether taps count: not while the portraits are shown in its place
    void setBottomMenu(bool active) { active_ = active; }

private:
    void explainLocks();
    UIBottomMenu* buttonOf(int menu) const;
    void open(UIBottomMenu* button, int target, const engine::Payload& data);
    void select(UIBottomMenu* chosen);

    std::vector<UIBottomMenu*> buttons_;
    bool active_ = true;
};
