#pragma once

#include "foundation/UIComponentBase.h"

#include <string>

class UIAnimPanel;

/// The overlay that blocks touches while the player waits. It counts: each call to show it needs one to hide it.
/// Screens reach it through ui::request() and ui::showWaiting().
class UIInGameLoadingComponent : public UIComponentBase {
public:
    void show(int count, const std::string& animation, float delay);  ///< blocks at once, and is visible after the delay; "empty" never is
    void hide(int count);

    void onAdd() override;
    void onRemove() override;

private:
    void createUI() override;
    void showUI(const std::string& animation);
    void hideUI();

    UIAnimPanel* panel_ = nullptr;
    int count_ = 0;
    bool shown_ = false;
};
