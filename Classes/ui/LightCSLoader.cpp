#include "ui/LightCSLoader.h"

#include "engine/layout/LayoutLoader.h"

namespace Korvo {

engine::Node* LightCSLoader::createNode(std::string_view fileName) { return engine::LayoutLoader::load(fileName); }

engine::Node* LightCSLoader::createNode(std::span<const unsigned char> data)
{
    return data.empty() ? nullptr : engine::LayoutLoader::build(data);
}

}  // namespace Korvo
