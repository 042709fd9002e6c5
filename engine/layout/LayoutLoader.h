#pragma once

#include "engine/scene/Node.h"

#include <span>
#include <string_view>

namespace engine {

/// Creates a node tree from a layout file.
class LayoutLoader {
public:
    static Node* load(std::string_view path);                  ///< a new tree, or null; only names ending in ".csb"
    static Node* build(std::span<const unsigned char> bytes);  ///< the same from memory

    static void forgetFiles();  ///< after a resource update
};

/// Finds a node of such a tree by name, if it is a T.
template <class T>
T* find(Node* start, std::string_view name)
{
    if (!start || name.empty()) return nullptr;
    for (Node* child : start->getChildren()) {
        if (child->getName() == name)
            if (T* match = dynamic_cast<T*>(child)) return match;
        if (T* match = find<T>(child, name)) return match;
    }
    return nullptr;
}

}  // namespace engine
