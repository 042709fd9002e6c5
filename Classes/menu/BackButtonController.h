#pragma once

#include "engine/scene/Events.h"
#include "foundation/Manager.h"

/// Decides what the back key does, and the event "BACK": one press closes one thing, and the last of them is the game.
class BackButtonController : public Manager<BackButtonController> {
public:
    void funcBackButton();
    static void showExitPopup();         ///< asks whether to leave the mode
    static void withdrawExitQuestion();  ///< when a result comes: there is nothing left to leave

    bool IsBackButtonVisible() const { return buttonVisible_; }  ///< the one on the screen
    void setBackButtonVisible(bool visible);

    BackButtonController();  ///< listens from then on

private:
    void press();
    static void exitMode();

    bool buttonVisible_ = false;
    double lockedUntil_ = 0;
    engine::Subscription keyListener_;
    engine::Subscription eventListener_;
};
