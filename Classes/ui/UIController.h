#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

namespace engine {
class Node;
}

/// The root of the interface: one layer for each kind of screen element.
class UIController : public Singleton<UIController> {
public:
    engine::Node* getMenuUI() const { PENDING("the layers of the interface"); return nullptr; }
    void addMenuUI(engine::Node* node, int order, int tag) { (void)node, (void)order, (void)tag; PENDING("the layers of the interface"); }
    void addGameUI(engine::Node* node, int order) { (void)node, (void)order; PENDING("the layers of the interface"); }
    engine::Size getGameUISize() const { PENDING("the layers of the interface"); return {}; }
};
