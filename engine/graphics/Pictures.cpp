#include "engine/graphics/Pictures.h"

#include "engine/core/Log.h"
#include "engine/graphics/SpareTextures.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"
#include "engine/storage/PropertyList.h"

#include <string>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace {

struct TextHash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T>
using ByName = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

struct Entry {
    Hold<Picture> picture;
    std::string sheet;  ///< empty for a single file
};

struct Table {
    ByName<Entry> pictures;
    ByName<std::vector<std::string>> sheets;  ///< the loaded ones, with the names of their pictures
    ByName<std::string> sheetOf;              ///< for the pictures of all sheets ever loaded
    std::unordered_set<std::string, TextHash, std::equal_to<>> missing;
};

Table& table()
{
    static auto& one = *new Table;
    return one;
}

std::string textureName(std::string_view sheet, const ValueMap& list)
{
    if (const Value* texture = find(list, "texture"); texture && !texture->asText().empty())
        return std::string(sheet.substr(0, sheet.rfind('/') + 1)) + texture->asText();
    return std::string(sheet.substr(0, sheet.rfind('.'))) + ".png";
}

/// Null if the frame extends outside the texture.
Picture* readFrame(Texture* texture, const ValueMap& frame)
{
    const auto number = [&](std::string_view name, float fallback = 0) {
        const Value* value = find(frame, name);
        return value ? float(value->asInt()) : fallback;
    };
    const Rect pixels{number("x"), number("y"), number("w"), number("h")};
    const Vec2 inset{number("left"), number("top")};
    const Size full{number("fullW", inset.x + pixels.width), number("fullH", inset.y + pixels.height)};

    const bool inside = pixels.x >= 0 && pixels.y >= 0 && pixels.width > 0 && pixels.height > 0 &&
                        pixels.maxX() <= float(texture->getWidth()) && pixels.maxY() <= float(texture->getHeight());
    const bool fits = inset.x >= 0 && inset.y >= 0 && inset.x + pixels.width <= full.width && inset.y + pixels.height <= full.height;
    return inside && fits ? Picture::create(texture, pixels, inset, full) : nullptr;
}

bool loadSheet(std::string_view file)
{
    const ValueMap list = PropertyList::read(file);
    const Value* frames = find(list, "frames");
    Texture* texture = frames && frames->isMap() ? Textures::load(textureName(file, list)) : nullptr;
    if (!texture) {
        log::once("sheet %s is missing or damaged", file);
        return false;
    }

    // If the first search path has a picture as a file, that is preferred to the one in a sheet.
    const auto& folders = Files::getSearchPaths();
    const auto isReplaced = [&](const std::string& name) { return !folders.empty() && Files::exists(folders.front() + '/' + name); };

    SpareTextures::takeBack(texture);
    std::vector<std::string> names;
    for (const auto& [name, frame] : frames->getMap()) {
        if (isReplaced(name)) continue;
        Picture* picture = readFrame(texture, frame.getMap());
        if (!picture) {
            log::once("%s: frame %s reaches outside the texture", file, name);
            continue;
        }
        table().pictures.insert_or_assign(name, Entry{picture, std::string(file)});
        table().sheetOf.insert_or_assign(name, std::string(file));
        names.push_back(name);
    }
    table().sheets.insert_or_assign(std::string(file), std::move(names));
    table().missing.clear();
    return true;
}

Picture* registered(std::string_view name)
{
    const auto found = table().pictures.find(name);
    return found == table().pictures.end() ? nullptr : found->second.picture.get();
}

}  // namespace

Picture* Picture::create(Texture* texture)
{
    if (!texture) return nullptr;
    return create(texture, {0, 0, float(texture->getWidth()), float(texture->getHeight())});
}

Picture* Picture::create(Texture* texture, Rect pixels) { return create(texture, pixels, {}, pixels.size()); }
Picture* Picture::create(Texture* texture, Rect pixels, Vec2 inset, Size full) { return make<Picture>(texture, pixels, inset, full); }

bool Picture::init(Texture* texture, Rect pixels, Vec2 inset, Size full)
{
    texture_ = texture;
    pixels_ = pixels;
    inset_ = inset;
    full_ = full;
    return texture != nullptr;
}

Rect Picture::getPlace() const { return {inset_ / View::getContentScale(), pixels_.size() / View::getContentScale()}; }
Size Picture::getSize() const { return full_ / View::getContentScale(); }

Rect Picture::getTextureRect() const
{
    const float width = float(texture_->getWidth()), height = float(texture_->getHeight());
    return {pixels_.x / width, pixels_.y / height, pixels_.width / width, pixels_.height / height};
}

bool Pictures::addSheet(std::string_view file) { return table().sheets.contains(file) || loadSheet(file); }

Picture* Pictures::addFile(std::string_view path)
{
    if (Picture* known = registered(path)) return known;
    Picture* picture = Picture::create(Textures::load(path));
    if (picture) add(path, picture);
    return picture;
}

void Pictures::add(std::string_view name, Picture* picture)
{
    if (!picture) return remove(name);
    table().pictures.insert_or_assign(std::string(name), Entry{picture, {}});
    table().missing.clear();
}

Picture* Pictures::find(std::string_view name)
{
    if (name.empty()) return nullptr;
    if (Picture* known = registered(name)) return known;
    if (table().missing.contains(name)) return nullptr;

    if (const auto sheet = table().sheetOf.find(name); sheet != table().sheetOf.end()) {
        loadSheet(std::string(sheet->second));
        if (Picture* again = registered(name)) return again;
    }
    if (Picture* file = addFile(name)) return file;

    log::once("no picture %s", name);
    table().missing.emplace(name);
    return nullptr;
}

Size Pictures::getSize(std::string_view name)
{
    const Picture* picture = find(name);
    return picture ? picture->getSize() : Size{1, 1};
}

bool Pictures::isLoaded(std::string_view nameOrSheet) { return registered(nameOrSheet) || table().sheets.contains(nameOrSheet); }

void Pictures::removeSheet(std::string_view file)
{
    const auto sheet = table().sheets.find(file);
    if (sheet == table().sheets.end()) return;
    const std::string own = sheet->first;
    const std::vector<std::string> names = std::move(sheet->second);
    table().sheets.erase(sheet);

    for (const std::string& name : names) {
        const auto entry = table().pictures.find(name);
        if (entry == table().pictures.end() || entry->second.sheet != own) continue;
        SpareTextures::keep(entry->second.picture->getTexture());
        Textures::forget(entry->second.picture->getTexture());
        table().pictures.erase(entry);
    }
}

void Pictures::remove(std::string_view name)
{
    const auto entry = table().pictures.find(name);
    if (entry == table().pictures.end()) return;
    if (entry->second.sheet.empty()) Textures::forget(entry->second.picture->getTexture());
    table().pictures.erase(entry);
}

void Pictures::clear()
{
    while (!table().sheets.empty()) removeSheet(table().sheets.begin()->first);
    for (const auto& [name, entry] : table().pictures) Textures::forget(entry.picture->getTexture());
    table().pictures.clear();
    table().missing.clear();
}

}  // namespace engine
