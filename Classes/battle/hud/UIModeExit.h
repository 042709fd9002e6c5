#pragma once

#include "app/GameController.h"
#include "ui/UILayers.h"
#include "ui/widgets/CustomUI.h"

/// The button that leaves a boss fight or a dungeon. Hidden until its owner shows it, and again after a tap.
class UIModeExit : public CustomUI {
public:
    static UIModeExit* create() { return engine::make<UIModeExit>(); }
    static UIModeExit* addToMenu(int order = UIOrder::BattlePanel);  ///< in the top right corner
    bool init() override;

    void show();  ///< also lets play go on after the callback's hold
    void hide() { setVisible(false); }

    engine::Callback<void()> exitCallback;  ///< for a mode without a battle driver; play is held from then on

private:
    void leave();

    PlayHold hold_;
};
