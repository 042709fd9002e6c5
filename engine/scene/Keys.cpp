/*
 * Hands key events to the registered listeners, lower priorities first.
 */
#include "engine/scene/Keys.h"

#include "engine/scene/Listeners.h"

namespace engine {

namespace {

Listeners<Key, bool>& listeners()
{
    static auto& all = *new Listeners<Key, bool>;
    return all;
}

}  // namespace

Subscription Keys::listen(Callback<void(Key, bool)> listener, int priority)
{
    // Priority 0 becomes 1, so it runs after earlier listeners of priority 1.
    return listeners().add(std::move(listener), priority == 0 ? 1 : priority);
}

void Keys::deliver(Key key, bool pressed) { listeners().call(key, pressed); }

}  // namespace engine
