#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"
#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

#include <optional>

namespace engine {

/// What only few nodes have, and so is made on first use. For this floor only.
struct Node::Extras {
    std::vector<Hold<Component>> components;
    std::vector<Subscription> events;
    std::vector<Hold<TouchListener>> touchListeners;
    Payload userData;
    std::optional<Affine> transform;
    Callback<void()> move;  ///< to the parent that it was given while it was leaving
};

}  // namespace engine
