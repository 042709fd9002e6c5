#pragma once

#include "engine/scene/Events.h"
#include "foundation/Manager.h"

/// Decides what the back key and the event "BACK" do: each press closes one thing, and finally the game.
class BackButtonController : public Manager<BackButtonController> {
public:
    void funcBackButton();
    static void showExitPopup();         ///< asks whether to leave the mode
    static void withdrawExitQuestion();  ///< when a result appears, because there is nothing left to leave

    bool IsBackButtonVisible() const { return buttonVisible_; }  ///< the button on the screen
    void setBackButtonVisible(bool visible);

    BackButtonController();  ///< starts listening

private:
    void press();
    static void exitMode();

    bool buttonVisible_ = false;
    double lockedUntil_ = 0;
    engine::Subscription keyListener_;
    engine::Subscription eventListener_;
};
