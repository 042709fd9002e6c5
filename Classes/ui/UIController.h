#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

namespace engine {
class Node;
}

/// The root of the interface: one layer for each kind of screen element.
class UIController : public Singleton<UIController> {
public:
    engine::Node* getMenuUI() const { PENDING("the layers of the interface"); return nullptr; }
};
