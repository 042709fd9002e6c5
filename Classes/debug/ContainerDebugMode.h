/*
 * Declares the debug panel, whose buttons are built on entering a scene and whose longer actions
 * share one hold.
 */
#pragma once

#include "app/GameController.h"
#include "ui/Screen.h"

/// The debug panel: a column of shortcuts that act on the live game.
class ContainerDebugMode : public engine::Layout {
public:
    void onEnter() override;

private:
    void createDebugButtons();
    void createWorldBossDebugButton();
    CustomButton* createButton(std::string_view label, engine::Callback<void()> action);
    void openPopup(std::string_view className, const engine::Payload& data = {});
    void createSwitch(std::string (*label)(), void (*flip)());

    void enterTestScene();
    void clearZones(int count);
    void clearZone(int left, bool mayRetry = true);
    void finishClearing();

    engine::ListView* list_ = nullptr;
    // Taken while a chain of requests runs; clearZones won't start until it is released.
    PlayHold hold_;
    // Has a value only while zones are being cleared.
    std::optional<ui::Wait> wait_;
};
