#pragma once

#include "app/TimeEventDelegate.h"

#include <vector>

/// Passes time on to everything that needs it without being a node. When a delegate is added or removed, the others miss the rest of that
/// pass.
class TimeEventManager {
public:
    static TimeEventManager* getInstance();

    void setBasicDelegate(TimeEventDelegate* delegate);  ///< real frame time, also while play is held
    void removeBasicDelegate(TimeEventDelegate* delegate);
    void setDelegate(TimeEventDelegate* delegate);  ///< play time: runs at game speed, and stops while play is held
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
