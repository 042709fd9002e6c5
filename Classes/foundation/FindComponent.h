#pragma once

#include "engine/core/Payload.h"

#include <cstdint>
#include <string_view>

namespace engine {
class Component;
class Node;
}  // namespace engine

/// Finds a node's component by its class name, or makes one from that name. The names stand in FindComponent.cpp.
class FindComponent {
public:
    /// The creator is whoever wants to hear from a new component: a screen's composer, or a scene. Null when there is none to find or make.
    static engine::Component* find(engine::Node* node, std::string_view name, bool findOnly = false, const engine::Payload& creator = {});
    template <class T>
    static T* find(engine::Node* node, std::string_view name, bool findOnly = false, const engine::Payload& creator = {})
    {
        return dynamic_cast<T*>(find(node, name, findOnly, creator));
    }

    /// Null for a name that has no class.
    static engine::Component* create(engine::Node* node, std::string_view name, const engine::Payload& creator = {});

    /// At build time for the names in the code, at run time for the name asked for; popups are found the same way.
    static constexpr std::uint32_t hashClassName(std::string_view name)
    {
        std::uint32_t hash = 5381;
        for (auto letter = name.rbegin(); letter != name.rend(); ++letter)
            hash = hash * 33 ^ std::uint32_t(std::int32_t(static_cast<signed char>(*letter)));
        return hash;
    }
};

/// A class joins the factory with its line in the table of FindComponent.cpp and one in its own source file,
/// so that the table needs no header:
///     template <> engine::Component* createComponent<UIWagonComponent>() { return UIWagonComponent::create(); }
template <class T>
engine::Component* createComponent();
