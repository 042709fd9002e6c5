#pragma once

#include "app/TimeEventDelegate.h"
#include "engine/core/Callback.h"

/// For code without a node: runs a function every so many seconds, by the game's own clock.
class TimeObject final : public TimeEventDelegate {
public:
    TimeObject(float interval, engine::Callback<void()> tick);

    void restart() { elapsed_ = 0; }  ///< a full interval from now
    void timeUpdate(float seconds) override;

private:
    const float interval_;
    const engine::Callback<void()> tick_;
    float elapsed_ = 0;
};
