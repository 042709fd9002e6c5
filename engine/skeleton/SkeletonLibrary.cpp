/*
 * Keeps one shared SkeletonFolder per folder path, or null where loading failed, so the files
 * aren't read again until the entry is dropped. load() reads the figure at once, while
 * getTexture() loads a picture when it is first asked for. The map shares ownership with the
 * callers, so the textures are given up only with the last owner.
 */
#include "engine/skeleton/SkeletonLibrary.h"

#include "engine/core/Log.h"
#include "engine/graphics/Texture.h"
#include "engine/storage/Files.h"

#include <map>

namespace engine {

namespace {

/// Folders that couldn't be loaded are null.
auto& folders()
{
    // Never deleted, so the map destroys no folders while the program exits.
    static auto& one = *new std::map<std::string, std::shared_ptr<SkeletonFolder>, std::less<>>;
    return one;
}

/// The path without the "/" at its end.
std::string_view folderOf(std::string_view path)
{
    // "a/b/x.skel" becomes "a/b". Without any "/", rfind() gives npos, npos + 1 is 0, and the path
    // ends up empty, which load() refuses.
    if (path.ends_with(".skel")) path = path.substr(0, path.rfind('/') + 1);
    while (path.ends_with('/')) path.remove_suffix(1);
    return path;
}

std::shared_ptr<SkeletonFolder> read(const std::string& path)
{
    std::string fault;
    auto data = SkeletonData::read(Files::readBytes(path + "skeleton.skel"), Files::readBytes(path + "skeleton.atlas"), fault);
    if (data) return std::make_shared<SkeletonFolder>(path, std::move(*data));
    log::warn("skeleton %s: %s", path, fault);
    return nullptr;
}

}  // namespace

SkeletonFolder::SkeletonFolder(std::string path, SkeletonData data)
    : path_(std::move(path)), data_(std::move(data)), textures_(data_.pages.size())
{
}

SkeletonFolder::~SkeletonFolder()
{
    for (const auto& texture : textures_)
        if (texture && *texture) Textures::forget(texture->get());
}

Texture* SkeletonFolder::getTexture(int page)
{
    auto& texture = textures_[page];
    // An empty optional means not tried yet; one that holds null means that loading failed and
    // isn't repeated.
    if (!texture) {
        texture.emplace(Textures::load(path_ + data_.pages[page]));
        if (!*texture) log::once("no picture %s%s", path_, data_.pages[page]);
    }
    return *texture;
}

std::shared_ptr<SkeletonFolder> SkeletonLibrary::load(std::string_view folder)
{
    folder = folderOf(folder);
    if (folder.empty()) return nullptr;
    auto found = folders().find(folder);
    if (found == folders().end()) found = folders().emplace(folder, read(std::string(folder) + '/')).first;
    return found->second;
}

void SkeletonLibrary::drop(std::string_view folder) { folders().erase(std::string(folderOf(folder))); }

void SkeletonLibrary::dropUnused()
{
    // A count of 1 is the map's own. Failed folders count 0 and go too, so the next load() tries
    // them again.
    std::erase_if(folders(), [](const auto& entry) { return entry.second.use_count() <= 1; });
}

}  // namespace engine
