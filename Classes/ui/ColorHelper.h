#pragma once

#include "engine/core/Color.h"

#include <string_view>

namespace engine {
class Node;
class Shader;
}  // namespace engine

namespace Color {

/// The grey look of locked or unavailable things, and colours as the content tables write them.
class ColorHelper {
public:
    static void setGrayAll(engine::Node* node, bool gray);  ///< with everything below it at that moment
    static void setGray(engine::Node* node, bool gray);     ///< only the node, not its children
    static void setGrayScaleShaderProgram(engine::Node* node) { setGray(node, true); }
    static void releaseShaderProgram(engine::Node* node) { setGray(node, false); }
    static engine::Shader* getGrayScale();

    static engine::Color getTextColor(std::string_view text);  ///< "255,128,0"; black unless there are three numbers
};

}  // namespace Color
