#pragma once

#include "engine/core/Object.h"

#include <string>
#include <string_view>

namespace engine {

class Node;

/// A shader program, read from two files, which changes how a node is drawn.
class Shader : public Object {
public:
    static Shader* load(std::string_view vertexFile, std::string_view fragmentFile);  ///< once; kept until the process ends
    bool init(std::string vertexFile, std::string fragmentFile);

    unsigned handle();  ///< the linked program; 0 if its files are missing or don't compile

private:
    std::string vertexFile_;
    std::string fragmentFile_;
    unsigned program_ = 0;
    int context_ = 0;
};

/// Applies to everything that the node itself draws, but not to its children. Null restores the normal shader.
void setShader(Node* node, Shader* shader);

}  // namespace engine
