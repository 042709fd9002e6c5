#pragma once

#include "app/TimeEventDelegate.h"
#include "foundation/UIComponentBase.h"

namespace engine {
class Text;
}

/// The time limit of a league fight, in real seconds, and the button for giving up. The player loses when time runs out.
class PvPBattleTime : public UIComponentBase, public TimeEventDelegate {
public:
    void start();
    void stop();
    void exit() { end(false); }  ///< the player gives up
    float getElapsed() const { return timeLimit_ - timeLeft_; }
    bool isTimeUp() const { return timeLimit_ > 0 && timeLeft_ <= 0; }  ///< false for a fight that was given up before it began

    void timeUpdate(float seconds) override;
    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    void settleEmptySide();
    void end(bool win);

    bool ended_ = false;
    float timeLimit_ = 0;
    float timeLeft_ = 0;
    float pendingTime_ = 0;  // since the text last changed

    engine::Node* clock_ = nullptr;
    engine::Text* timeText_ = nullptr;
    engine::Node* forfeitButton_ = nullptr;
};
