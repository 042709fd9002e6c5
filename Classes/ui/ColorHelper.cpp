#include "ui/ColorHelper.h"

#include "app/LanguageManager.h"
#include "engine/graphics/Shader.h"
#include "foundation/VMHelper.h"

namespace Color {

engine::Shader* ColorHelper::getGrayScale() { return engine::Shader::load("shader/gray.vsh", "shader/gray.fsh"); }

void ColorHelper::setGrayScaleShaderProgram(engine::Node* node)
{
    if (node) engine::setShader(node, getGrayScale());
}

void ColorHelper::releaseShaderProgram(engine::Node* node)
{
    if (node) engine::setShader(node, nullptr);
}

engine::Color ColorHelper::getTextColor(std::string_view text)
{
    const auto pieces = LanguageManager::splitString(text, ",");
    if (pieces.size() != 3) return engine::Color::black;
    return {VMHelper::stoi(pieces[0]), VMHelper::stoi(pieces[1]), VMHelper::stoi(pieces[2])};
}

}  // namespace Color
