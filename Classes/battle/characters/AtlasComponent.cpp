#include "battle/characters/AtlasComponent.h"

#include "battle/characters/AtlasManager.h"
#include "foundation/FindComponent.h"

namespace {

const ComponentClass<AtlasComponent> componentClass("AtlasComponent");

}  // namespace

void AtlasComponent::addAtlas(std::string_view sheet)
{
    if (sheets_.emplace(sheet).second) AtlasManager::getInstance()->addAtlas(sheet);
}

std::string AtlasComponent::addSpriteCache(std::string_view name, int kind)
{
    std::string path(name);
    if (kind == kLocal) path = getLocalItemSprite("res/dev/ui/" + path, kind);
    if (pictures_.insert(path).second) AtlasManager::getInstance()->addSpriteFrame(path);
    return path;
}

void AtlasComponent::removeSpriteCache(std::string_view path, int)
{
    const auto found = pictures_.find(path);
    if (found == pictures_.end()) return;
    AtlasManager::getInstance()->removeSpriteFrame(path);
    pictures_.erase(found);
}

std::string AtlasComponent::getLocalItemSprite(std::string_view name, int kind) const
{
    return AtlasManager::getLocalSpritePath(name, kind);
}

void AtlasComponent::clear()
{
    for (const std::string& sheet : sheets_) AtlasManager::getInstance()->removeAtlas(sheet);
    for (const std::string& picture : pictures_) AtlasManager::getInstance()->removeSpriteFrame(picture);
    sheets_.clear();
    pictures_.clear();
}
