#pragma once

#include "engine/core/Color.h"

#include <string_view>

namespace engine {
class Node;
class Shader;
}  // namespace engine

namespace Color {

/// The grey look of what is locked or not available, and colours as the content tables write them.
class ColorHelper {
public:
    static void setGrayScaleShaderProgram(engine::Node* node);  ///< the node alone, not its children
    static void releaseShaderProgram(engine::Node* node);
    static engine::Shader* getGrayScale();

    static engine::Color getTextColor(std::string_view text);  ///< "255,128,0"; black unless there are three numbers
};

}  // namespace Color
