#include "battle/characters/AtlasManager.h"

#include "engine/graphics/Pictures.h"
#include "engine/graphics/Sprite.h"
#include "engine/storage/PropertyList.h"
#include "engine/ui/ImageView.h"

#include <algorithm>
#include <cstdint>
#include <span>

using namespace engine;

namespace {

constexpr const char* kResourceList = "cache_resource/resource.plist";
constexpr const char* kBlank = "res/dev/ui/common/base/img/img_blank.png";
constexpr const char* kLargeBlank = "res/dev/ui/common/base/img/img_blank_100.png";

struct Icon {
    int value;
    const char* path;
};

constexpr Icon kElementDiscs[] = {
    {0, "res/dev/ui/common/icon/img/icon_bg_type_none.png"},  {1, "res/dev/ui/common/icon/img/icon_bg_type_fire.png"},
    {2, "res/dev/ui/common/icon/img/icon_bg_type_water.png"}, {3, "res/dev/ui/common/icon/img/icon_bg_type_nature.png"},
    {99, "res/dev/ui/common/icon/img/icon_type_unknown.png"},
};

constexpr Icon kElementIcons[] = {
    {1, "res/dev/ui/common/icon/img/icon_type_fire.png"},
    {2, "res/dev/ui/common/icon/img/icon_type_water.png"},
    {3, "res/dev/ui/common/icon/img/icon_type_nature.png"},
};

constexpr Icon kClassIcons[] = {
    {1, "res/dev/ui/common/icon/img/icon_type_tanker.png"},
    {2, "res/dev/ui/common/icon/img/icon_type_melee.png"},
    {3, "res/dev/ui/common/icon/img/icon_type_ranger.png"},
};

constexpr Icon kPositionIcons[] = {
    {2, "res/dev/ui/menu/party/img/icon_formation_front.png"},
    {4, "res/dev/ui/menu/party/img/icon_formation_top.png"},
    {6, "res/dev/ui/menu/party/img/icon_formation_bottom.png"},
    {8, "res/dev/ui/menu/party/img/icon_formation_rear.png"},
};

const char* iconOf(std::span<const Icon> icons, int value, const char* blank)
{
    const auto found = std::ranges::find(icons, value, &Icon::value);
    return found == icons.end() ? blank : found->path;
}

/// True if that was the last user.
bool removeUser(std::map<std::string, int, std::less<>>& users, std::string_view name)
{
    const auto found = users.find(name);
    if (found == users.end() || --found->second > 0) return false;
    users.erase(found);
    return true;
}

}  // namespace

void AtlasManager::addAtlas(std::string_view sheet)
{
    if (++sheetUsers_[std::string(sheet)] == 1) Pictures::addSheet(sheet);
}

void AtlasManager::removeAtlas(std::string_view sheet)
{
    if (removeUser(sheetUsers_, sheet)) Pictures::removeSheet(sheet);
}

void AtlasManager::addSpriteFrame(std::string_view path)
{
    if (pictureUsers_.contains(path) || Pictures::addFile(path)) ++pictureUsers_[std::string(path)];
}

void AtlasManager::removeSpriteFrame(std::string_view path)
{
    if (removeUser(pictureUsers_, path)) Pictures::remove(path);
}

void AtlasManager::clearAtlas()
{
    for (const auto& [sheet, users] : sheetUsers_) Pictures::removeSheet(sheet);
    sheetUsers_.clear();
}

void AtlasManager::clearSpriteFrame()
{
    for (const auto& [path, users] : pictureUsers_) Pictures::remove(path);
    pictureUsers_.clear();
}

void AtlasManager::clearResource()
{
    sheetUsers_.clear();
    pictureUsers_.clear();
}

std::vector<std::string> AtlasManager::listed(std::string_view key)
{
    if (resourceList_.empty()) resourceList_ = PropertyList::read(kResourceList);
    std::vector<std::string> files;
    if (const Value* entry = find(resourceList_, key))
        for (const auto& [unused, file] : entry->getMap()) files.push_back(file.asText());
    return files;
}

void AtlasManager::loadCache(std::string_view sceneKey)
{
    for (const std::string& sheet : listed("cache_atlas_" + std::string(sceneKey))) addAtlas(sheet);
    for (const std::string& path : listed("cache_sprite_" + std::string(sceneKey))) addSpriteFrame(path);
    for (const std::string& path : listed("sprite")) addSpriteFrame(path);
}

void AtlasManager::preload(AtlasListener* listener)
{
    const std::vector<std::string> sheets = listed("atlas");
    const std::vector<std::string> pictures = listed("sprite");
    std::size_t loaded = 0;
    const auto report = [&] {
        if (listener) listener->onPreloadProgress(int(++loaded * 100 / (sheets.size() + pictures.size())));
    };
    for (const std::string& sheet : sheets) {
        addAtlas(sheet);
        report();
    }
    for (const std::string& path : pictures) {
        addSpriteFrame(path);
        report();
    }
}

std::string AtlasManager::getLocalSpritePath(std::string_view path, int)
{
    constexpr int kDroppedFolders = 3;
    std::string local = "res/local/sprite";
    int parts = 0;
    for (std::size_t begin = 0, end = 0; (begin = path.find_first_not_of('/', end)) != path.npos;) {
        end = path.find('/', begin);
        if (++parts > kDroppedFolders) local.append("/").append(path.substr(begin, end - begin));
    }
    return parts > 0 ? local : std::string();
}

void AtlasManager::setResource(ImageView* view, std::string_view name)
{
    if (view && !name.empty()) view->setPicture(name);
}

void AtlasManager::setResource(Sprite* sprite, std::string_view name)
{
    if (sprite && !name.empty()) sprite->setPicture(name);
}

std::string AtlasManager::getCharELypeBG(int elementType)
{
    return elementType < 0 ? kBlank : iconOf(kElementDiscs, std::int16_t(elementType), kBlank);
}

std::string AtlasManager::getElementIcon(int elementType)
{
    const char* icon = iconOf(kElementIcons, std::int16_t(elementType), nullptr);
    return icon ? icon : getCharELypeBG(elementType);
}

std::string AtlasManager::getCharClassType(int heroClass) { return iconOf(kClassIcons, std::int16_t(heroClass), kBlank); }

std::string AtlasManager::getCharSpawnIcon(int position) { return iconOf(kPositionIcons, position, kLargeBlank); }
