#include "engine/scene/Events.h"

#include "engine/scene/Listeners.h"
#include "engine/scene/Node.h"

#include <map>

namespace engine {

namespace {

constexpr int kNodePriority = 0;

// Never destroyed, because singletons end their subscriptions while the process exits.
auto& byName()
{
    static auto& all = *new std::map<std::string, Listeners<const Payload&>, std::less<>>;
    return all;
}

}  // namespace

void Events::send(std::string_view name, const Payload& payload)
{
    const auto listeners = byName().find(name);
    if (listeners != byName().end()) listeners->second.call(payload);
}

Subscription Events::listen(std::string_view name, Callback<void(const Payload&)> listener, int priority)
{
    return byName()[std::string(name)].add(std::move(listener), priority == kNodePriority ? 1 : priority);
}

Subscription Events::listenForNode(const Node* node, std::string_view name, Callback<void(const Payload&)> listener)
{
    const auto whileOnScene = [node, listener = std::move(listener)](const Payload& payload) {
        if (node->isOnScene()) listener(payload);
    };
    return byName()[std::string(name)].add(whileOnScene, kNodePriority);
}

}  // namespace engine
