/*
 * Switches nodes to a grey shader and back, and parses colours written as text.
 */
#include "ui/ColorHelper.h"

#include "app/LanguageManager.h"
#include "engine/graphics/Shader.h"
#include "engine/scene/Node.h"
#include "foundation/VMHelper.h"

namespace Color {

engine::Shader* ColorHelper::getGrayScale() { return engine::Shader::load("shader/gray.vsh", "shader/gray.fsh"); }

void ColorHelper::setGray(engine::Node* node, bool gray)
{
    // A null shader stands for the normal look.
    if (node) engine::setShader(node, gray ? getGrayScale() : nullptr);
}

void ColorHelper::setGrayAll(engine::Node* node, bool gray)
{
    if (!node) return;
    setGray(node, gray);
    // Recursion reaches every level, and ungreying also resets nodes that were greyed on their
    // own.
    for (engine::Node* child : node->getChildren()) setGrayAll(child, gray);
}

engine::Color ColorHelper::getTextColor(std::string_view text)
{
    const auto pieces = LanguageManager::splitString(text, ",");
    // "255,128" has only two pieces and therefore gives black.
    if (pieces.size() != 3) return engine::Color::black;
    return {VMHelper::stoi(pieces[0]), VMHelper::stoi(pieces[1]), VMHelper::stoi(pieces[2])};
}

}  // namespace Color
