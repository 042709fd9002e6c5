#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Events.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace engine {

/// Functions in order of priority. While they are called, they may add and remove listeners and make further calls.
/// Must outlive its subscriptions. Only for this folder.
template <class... Arguments>
class Listeners {
public:
    Subscription add(Callback<void(Arguments...)> function, int priority)
    {
        const auto entry = std::make_shared<Entry>(Entry{std::move(function), priority});
        const auto place = std::ranges::upper_bound(entries_, priority, std::less(), [](const auto& one) { return one->priority; });
        entries_.insert(place, entry);
        return Subscription([this, entry] {
            std::erase(entries_, entry);
            entry->function = nullptr;
        });
    }

    void call(Arguments... arguments) const
    {
        if (Director::isEnding()) return;
        for (const auto& entry : std::vector(entries_)) entry->function(arguments...);
    }

private:
    struct Entry {
        Callback<void(Arguments...)> function;
        int priority;
    };

    std::vector<std::shared_ptr<Entry>> entries_;
};

}  // namespace engine
