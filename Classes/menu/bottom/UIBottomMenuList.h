#pragma once

#include "engine/scene/Node.h"

#include <vector>

class UIBottomMenu;

/// The bar of the five main-menu buttons. It keeps the button of the open menu selected, and closes that menu on MenuEvent::Close.
class UIBottomMenuList : public engine::Node {
public:
    static UIBottomMenuList* create() { return engine::make<UIBottomMenuList>(); }
    bool init() override;

    // These three do nothing while the menu is sliding.
    void changeMenu(int target, const engine::Payload& data = {});  ///< if the target's button is selected, closes the menu instead
    void initMenu(int target, const engine::Payload& data = {});    ///< if the target's button is selected, reloads the menu instead
    void closeMenu();

    /// The arrow to a new menu isn't saved, but is shown again after each start while its lesson is due.
    static void pointToLessons();

    void enterBoss(bool inBoss);
    bool getBottomMenu() const { return active_; }  ///< whether taps count: not while the portraits are shown instead
    void setBottomMenu(bool active) { active_ = active; }

private:
    void explainLocks();
    UIBottomMenu* buttonOf(int menu) const;
    void open(UIBottomMenu* button, int target, const engine::Payload& data);
    void select(UIBottomMenu* chosen);

    std::vector<UIBottomMenu*> buttons_;
    bool active_ = true;
};
