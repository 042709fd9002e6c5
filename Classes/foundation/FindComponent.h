#pragma once

#include "engine/core/Object.h"
#include "engine/core/Payload.h"
#include "foundation/ClassRegistry.h"

#include <string_view>

namespace engine {
class Component;
class Node;
}  // namespace engine

extern template class ClassRegistry<engine::Component>;

/// Finds a node's component by its class name, or creates one.
class FindComponent {
public:
    /// The creator is told about a new component: it is a screen's composer, or a scene. Null if there is nothing to find or create.
    static engine::Component* find(engine::Node* node, std::string_view name, bool findOnly = false, const engine::Payload& creator = {});
    template <class T>
    static T* find(engine::Node* node, std::string_view name, bool findOnly = false, const engine::Payload& creator = {})
    {
        return dynamic_cast<T*>(find(node, name, findOnly, creator));
    }

    /// Null for an unknown name.
    static engine::Component* create(engine::Node* node, std::string_view name, const engine::Payload& creator = {});
};

/// A component registers itself in its own source file: const ComponentClass<UIWagonComponent> componentClass("UIWagonComponent");
template <class T>
struct ComponentClass {
    explicit ComponentClass(std::string_view name)
    {
        ClassRegistry<engine::Component>::add(name, []() -> engine::Component* { return engine::make<T>(); });
    }
};
