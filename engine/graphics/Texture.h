#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One image on the graphics card. Colours are multiplied by alpha; rows run from the top.
class Texture : public Object {
public:
    static Texture* create(int width, int height, std::vector<std::uint8_t> pixels);  ///< premultiplied RGBA
    static Texture* createTarget(int width, int height);                              ///< to be painted into; clear at first
    bool init(int width, int height, std::vector<std::uint8_t> pixels);

    int getWidth() const { return width_; }  ///< in pixels
    int getHeight() const { return height_; }
    const std::string& getPath() const { return path_; }

    /// Replaces a part; only for textures that were made from pixels.
    void write(int x, int y, int width, int height, const std::uint8_t* pixels);
    void copy(const Texture& from, int fromX, int fromY, int x, int y, int width, int height);

    unsigned handle();       ///< the graphics card's name for it; uploads on first use
    unsigned framebuffer();  ///< of a target

protected:
    ~Texture() override;

private:
    friend class Textures;

    void upload();
    void uploadChanged();

    int width_ = 0;
    int height_ = 0;
    std::string path_;
    std::vector<std::uint8_t> pixels_;  ///< empty for what can be read again from its file
    int changedTop_ = 0;                ///< rows that the card does not have yet
    int changedBottom_ = 0;
    unsigned handle_ = 0;
    unsigned framebuffer_ = 0;
    int context_ = 0;
};

/// The table of textures by path: an image is in memory once, however many use it.
class Textures {
public:
    static Texture* load(std::string_view path);  ///< null when it can't be loaded
    static void forget(Texture* texture);         ///< drops the table's own hold
    static void forget(std::string_view path);
    static void forgetFiles();  ///< after a resource update: all are read again; who holds one keeps it
};

}  // namespace engine
