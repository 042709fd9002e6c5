#pragma once

#include "account/StackedPopup.h"
#include "app/TimeEventDelegate.h"

/// Tells the player that the game will restart, and does so after a countdown or at a tap. It can't be closed in any other way.
class PopupGameRestart : public StackedPopup, public TimeEventDelegate {
public:
    PopupGameRestart() : StackedPopup(400) {}

    void closeBack(bool) override {}
    void timeUpdate(float seconds) override;
    void onExit() override;

protected:
    void createUI() override;
    void setAction() override;

private:
    void showTime();
    void restart();

    engine::Node* clock_ = nullptr;
    engine::Text* timeText_ = nullptr;
    float remaining_ = 0;
    float pending_ = 0;  // seconds since the text was written
    bool restarting_ = false;
};
