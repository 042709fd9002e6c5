#pragma once

#include <span>
#include <string_view>

namespace engine {
class Node;
}

namespace Korvo {

/// Turns a layout file into a new tree of nodes and widgets. Null for a file that is missing, damaged or not named ".csb".
class LightCSLoader {
public:
    static engine::Node* createNode(std::string_view fileName);
    static engine::Node* createNode(std::span<const unsigned char> data);
};

}  // namespace Korvo
