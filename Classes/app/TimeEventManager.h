#pragma once

#include "app/TimeEventDelegate.h"

#include <vector>

/// Gives time to everything that counts it without being a node. Adding or removing a delegate
/// costs the others the rest of that pass.
class TimeEventManager {
public:
    static TimeEventManager* getInstance();

    void setBasicDelegate(TimeEventDelegate* delegate);  ///< real frame time, also while play is held
    void removeBasicDelegate(TimeEventDelegate* delegate);
    void setDelegate(TimeEventDelegate* delegate);  ///< play time: at game speed, none while play is held
    void removeDelegate(TimeEventDelegate* delegate);

    void update(float seconds);
    void basicUpdate(float seconds);
    void reset();
    void dailyReset() { reset(); }

private:
    using Delegates = std::vector<TimeEventDelegate*>;
    void add(Delegates& list, TimeEventDelegate* delegate);
    void remove(Delegates& list, TimeEventDelegate* delegate);
    void pass(const Delegates& list, float seconds);

    Delegates timed_;
    Delegates basic_;
    bool listChanged_ = false;
};
