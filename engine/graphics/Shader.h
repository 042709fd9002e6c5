#pragma once

#include "engine/core/Object.h"

#include <string>
#include <string_view>

namespace engine {

class Node;

/// A program made from two files, to draw any node differently.
class Shader : public Object {
public:
    static Shader* load(std::string_view vertexFile, std::string_view fragmentFile);  ///< once; kept for the life of the process
    bool init(std::string vertexFile, std::string fragmentFile);

    unsigned handle();  ///< the linked program; 0 when its files are missing or don't compile

private:
    std::string vertexFile_;
    std::string fragmentFile_;
    unsigned program_ = 0;
    int context_ = 0;
};

/// Acts on all that the node itself draws, never on its children. Null returns to the normal drawing.
void setShader(Node* node, Shader* shader);

}  // namespace engine
