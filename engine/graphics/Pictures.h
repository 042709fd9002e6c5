#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

#include <string_view>

namespace engine {

/// A named rectangle in a texture, with its natural size.
class Picture : public Object {
public:
    static Picture* create(Texture* texture);
    static Picture* create(Texture* texture, Rect pixels);  ///< counted from the top left
    static Picture* create(Texture* texture, Rect pixels, Vec2 inset,
                           Size full);  ///< trimmed: its position inside the full size, from the top left
    bool init(Texture* texture, Rect pixels, Vec2 inset, Size full);

    Texture* getTexture() const { return texture_; }
    Rect getPixels() const { return pixels_; }  ///< in the texture
    Rect getPlace() const;                      ///< position of the drawn part inside the full size, in points, from the top left
    Size getSize() const;                       ///< natural size in points
    Rect getTextureRect() const;                ///< the drawn part as fractions of the texture, from the top left

private:
    Hold<Texture> texture_;
    Rect pixels_;
    Vec2 inset_;
    Size full_;
};

/// All pictures by name, such as "res/dev/ui/common/icon/img/icon_key.png".
class Pictures {
public:
    static bool addSheet(std::string_view file);  ///< false if it is missing or damaged
    static Picture* addFile(std::string_view path);
    static void add(std::string_view name, Picture* picture);
    static Picture* find(std::string_view name);         ///< registered, in a known sheet, or a file with that name; otherwise null
    static Size getSize(std::string_view name);          ///< 1 × 1 if it is missing
    static bool isLoaded(std::string_view nameOrSheet);  ///< loads nothing
    static void removeSheet(std::string_view file);
    static void remove(std::string_view name);
    static void clear();
};

}  // namespace engine
