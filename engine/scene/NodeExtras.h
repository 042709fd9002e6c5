#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Events.h"
#include "engine/scene/Node.h"
#include "engine/scene/Touch.h"

#include <optional>

namespace engine {

/// Data that only few nodes have, created when it is first needed. Only for this folder.
struct Node::Extras {
    std::vector<Hold<Component>> components;
    std::vector<Subscription> events;
    std::vector<Hold<TouchListener>> touchListeners;
    Payload userData;
    std::optional<Affine> transform;
    Callback<void()> move;  ///< adds it to the parent that it got while it was leaving the scene
};

}  // namespace engine
