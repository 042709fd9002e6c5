#pragma once

#include "ui/UILayers.h"
#include "ui/widgets/CustomUI.h"

/// The button for leaving a boss fight or a dungeon. Hidden until its owner shows it, and after a tap.
class UIModeExit : public CustomUI {
public:
    static UIModeExit* create() { return engine::make<UIModeExit>(); }
    static UIModeExit* addToMenu(int order = UIOrder::BattlePanel);  ///< in the top right corner
    bool init() override;

    void show() { setVisible(true); }
    void hide() { setVisible(false); }

    engine::Callback<void()> exitCallback;  ///< for a mode that asks first: called instead of ending the fight

private:
    void leave();
};
