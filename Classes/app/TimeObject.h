#pragma once

#include "app/TimeEventDelegate.h"

/// The ticker of the function buffs: every second it tells what they have left.
class TimeObject final : public TimeEventDelegate {
public:
    TimeObject();

    void restart();  ///< a full second from now
    void timeUpdate(float seconds) override;

private:
    static constexpr float kInterval = 1;

    float elapsed_ = 0;
};
