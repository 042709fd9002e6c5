#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Events.h"

namespace engine {

/// The two keys that the game knows.
enum class Key {
    Back = 6,     ///< the phone's back key, Escape on a computer
    Reload = 59,  ///< F5
};

class Keys {
public:
    [[nodiscard]] static Subscription listen(Callback<void(Key key, bool pressed)> listener, int priority = 1);

private:
    friend class Input;
    static void deliver(Key key, bool pressed);
};

}  // namespace engine
