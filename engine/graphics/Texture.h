#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// An image on the graphics card. Colours are multiplied by alpha, and rows begin at the top.
class Texture : public Object {
public:
    static Texture* create(int width, int height, std::vector<std::uint8_t> pixels);  ///< premultiplied RGBA
    static Texture* createTarget(int width, int height);                              ///< for painting into; transparent at first
    bool init(int width, int height, std::vector<std::uint8_t> pixels);

    int getWidth() const { return width_; }  ///< in pixels
    int getHeight() const { return height_; }
    const std::string& getPath() const { return path_; }

    /// Replaces a part. Only for textures that were created from pixels.
    void write(int x, int y, int width, int height, const std::uint8_t* pixels);
    void copy(const Texture& from, int fromX, int fromY, int x, int y, int width, int height);

    unsigned handle();       ///< the graphics card's number for it; uploads on first use
    unsigned framebuffer();  ///< only for targets

protected:
    ~Texture() override;

private:
    friend class Textures;

    void upload();
    void uploadChanged();

    int width_ = 0;
    int height_ = 0;
    std::string path_;
    std::vector<std::uint8_t> pixels_;  ///< empty if they can be read again from the file
    int changedTop_ = 0;                ///< rows that aren't on the card yet
    int changedBottom_ = 0;
    unsigned handle_ = 0;
    unsigned framebuffer_ = 0;
    int context_ = 0;
};

/// All textures by path. An image is in memory only once, no matter how many nodes use it.
class Textures {
public:
    static Texture* load(std::string_view path);  ///< null if it can't be loaded
    static void forget(Texture* texture);         ///< the table no longer holds it
    static void forget(std::string_view path);
    static void forgetFiles();  ///< after a resource update: files are read again when next loaded; textures in use don't change
};

}  // namespace engine
