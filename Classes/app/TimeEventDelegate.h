#pragma once

/// Gets time from the TimeEventManager while it is registered there, which ends when it is destroyed.
class TimeEventDelegate {
public:
    TimeEventDelegate() = default;
    TimeEventDelegate(const TimeEventDelegate&) = delete;
    TimeEventDelegate& operator=(const TimeEventDelegate&) = delete;

    virtual void timeUpdate(float seconds) = 0;

protected:
    ~TimeEventDelegate();
};
