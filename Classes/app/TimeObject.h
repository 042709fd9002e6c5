#pragma once

#include "app/TimeEventDelegate.h"

/// The ticker of the function buffs: every ten seconds it counts them down.
class TimeObject final : public TimeEventDelegate {
public:
    TimeObject();

    void restart();  ///< ten full seconds from now
    void timeUpdate(float seconds) override;

private:
    static constexpr float kInterval = 10;

    float elapsed_ = 0;
};
