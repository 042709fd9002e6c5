#pragma once

#include "engine/scene/Events.h"

/// Decides what the back key does, and the event "BACK": one press closes one thing, and the last of them is the game.
class BackButtonController {
public:
    static BackButtonController* getInstance();  ///< listens from then on
    static void deleteInstance();

    void funcBackButton();
    static void showExitPopup();         ///< asks whether to leave the mode
    static void withdrawExitQuestion();  ///< when a result comes: there is nothing left to leave

    bool IsBackButtonVisible() const { return buttonVisible_; }  ///< the one on the screen
    void setBackButtonVisible(bool visible);

    BackButtonController();

private:
    void press();
    static void exitMode();

    bool buttonVisible_ = false;
    double lockedUntil_ = 0;
    engine::Subscription keyListener_;
    engine::Subscription eventListener_;
};
