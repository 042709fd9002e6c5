/*
 * Brings images from files or memory to the graphics card, with a table that finds them by path.
 * Loading decodes a file and at once asks for the handle, which uploads everything when the
 * context has changed, or else only the changed rows. Pixels from a file are given up after the
 * upload and decoded again for a new context, while other textures keep theirs. Decoding and
 * uploading hand one shared buffer back and forth without a lock, so both belong on the thread
 * that has the context.
 */
#include "engine/graphics/Texture.h"

#include "engine/core/Log.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/SpareTextures.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <map>

namespace engine {

namespace {

// Forgetting clears only the owning half. While a node still uses the texture, the weak half lets
// load() find it and hold it again instead of decoding a second copy.
struct Entry {
    Hold<Texture> held;
    Weak<Texture> used;  ///< forgotten, but still in use
};

std::map<std::string, Entry, std::less<>>& table()
{
    static auto& one = *new std::map<std::string, Entry, std::less<>>;
    return one;
}

/// All files are decoded into the same memory on their way to the card: new pages from the system can take longer than decoding.
std::vector<std::uint8_t>& passage()
{
    static auto& one = *new std::vector<std::uint8_t>;
    return one;
}

Image decode(std::span<const std::uint8_t> file)
{
    // The buffer is moved out here and comes back at the end of upload(). What isn't a PNG goes to
    // the general reader.
    auto image = png::read(file, std::move(passage()));
    return image ? std::move(*image) : Image::read(file);
}

/// Without a graphics card, only the size matters. A PNG has it at its beginning, and its end shows whether it is complete. Nothing for
/// any other file.
std::optional<Image> measure(std::string_view name)
{
    constexpr int kEnd = 32;
    char ends[2 * kEnd];
    std::ifstream file(Files::path(name), std::ios::binary);
    // A failed step makes the later ones fail too, so a file shorter than 32 bytes ends here as
    // well.
    if (!file.read(ends, kEnd).seekg(-kEnd, std::ios::end).read(ends + kEnd, kEnd)) return {};
    return png::readSize({reinterpret_cast<const std::uint8_t*>(ends), sizeof ends});
}

/// Nothing if the file is missing.
std::optional<Image> readImage(std::string_view name)
{
    if (auto size = View::getContext() ? std::nullopt : measure(name)) return size;
    const auto file = Files::readBytes(name);
    if (file.empty()) return {};
    return View::getContext() ? decode(file) : Image::readSize(file);
}

}  // namespace

Texture* Texture::create(int width, int height, std::vector<std::uint8_t> pixels)
{
    return make<Texture>(width, height, std::move(pixels));
}

Texture* Texture::createTarget(int width, int height) { return make<Texture>(width, height, std::vector<std::uint8_t>()); }

bool Texture::init(int width, int height, std::vector<std::uint8_t> pixels)
{
    width_ = width;
    height_ = height;
    pixels_ = std::move(pixels);
    // Empty pixels are valid: targets have none, and neither does an image of which only the size
    // was read.
    return width > 0 && height > 0 && (pixels_.empty() || pixels_.size() == std::size_t(width) * height * 4);
}

Texture::~Texture()
{
    // The card's numbers belong to one context. After a change, the same number could mean another
    // texture, so nothing is deleted then.
    if (!handle_ || context_ != View::getContext()) return;
    glDeleteTextures(1, &handle_);
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
}

void Texture::write(int x, int y, int width, int height, const std::uint8_t* pixels)
{
    // Equal bounds mean that nothing is waiting, so the range starts at this part and not at row
    // 0. Writing rows 10 to 19 and then 40 to 49 leaves 10 and 50, and the rows between are sent
    // too.
    if (changedTop_ == changedBottom_) changedTop_ = y, changedBottom_ = y + height;
    changedTop_ = std::min(changedTop_, y);
    changedBottom_ = std::max(changedBottom_, y + height);
    for (int row = 0; row < height; ++row)
        std::memcpy(&pixels_[(std::size_t(y + row) * width_ + x) * 4], pixels + std::size_t(row) * width * 4, std::size_t(width) * 4);
}

void Texture::copy(const Texture& from, int fromX, int fromY, int x, int y, int width, int height)
{
    // Goes row by row because write() expects rows without gaps, while these lie a whole source
    // width apart.
    for (int row = 0; row < height; ++row) write(x, y + row, width, 1, &from.pixels_[(std::size_t(fromY + row) * from.width_ + fromX) * 4]);
}

unsigned Texture::handle()
{
    const int context = View::getContext();
    if (!context) return 0;
    // In a new context the old numbers are worthless. Clearing the framebuffer's makes
    // framebuffer() create another.
    if (context_ != context) {
        context_ = context;
        framebuffer_ = 0;
        upload();
    } else if (changedTop_ != changedBottom_) {
        uploadChanged();
    }
    return handle_;
}

void Texture::upload()
{
    if (pixels_.empty() && !path_.empty()) pixels_ = decode(Files::readBytes(path_)).pixels;
    // The file may have changed since it was measured.
    const bool fits = pixels_.size() == std::size_t(width_) * height_ * 4;

    glGenTextures(1, &handle_);
    glBindTexture(GL_TEXTURE_2D, handle_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // With a null pointer the card only reserves the space. That is the case for targets, and it
    // prevents reading past the end when a file no longer has the measured size.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, fits ? pixels_.data() : nullptr);
    changedTop_ = changedBottom_ = 0;
    // Only pixels with a file behind them can be given up; for the others this is the sole copy.
    if (!path_.empty()) passage() = std::exchange(pixels_, {});
}

void Texture::uploadChanged()
{
    glBindTexture(GL_TEXTURE_2D, handle_);
    // Sends whole rows, since OpenGL ES 2 can't skip parts of a row in memory.
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedTop_, width_, changedBottom_ - changedTop_, GL_RGBA, GL_UNSIGNED_BYTE,
                    &pixels_[std::size_t(changedTop_) * width_ * 4]);
    changedTop_ = changedBottom_ = 0;
}

unsigned Texture::framebuffer()
{
    if (!handle() || framebuffer_) return framebuffer_;
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
    return framebuffer_;
}

Texture* Textures::load(std::string_view path)
{
    auto found = table().find(path);
    if (found != table().end()) {
        Entry& entry = found->second;
        if (Texture* texture = entry.used.get()) {
            entry.held = texture;
            return texture;
        }
        // The texture is gone, but its key would make the emplace below do nothing.
        table().erase(found);
    }

    auto image = readImage(path);
    if (!image) return nullptr;
    if (image->width == 0) {
        log::once("%s is damaged, or not a picture", path);
        return nullptr;
    }
    Texture* texture = Texture::create(image->width, image->height, std::move(image->pixels));
    // Must be set before the upload, which keeps the pixels in memory if there is no path.
    texture->path_ = path;
    texture->handle();  // uploads it during the loading screen, so that the pixels aren't in memory twice
    table().emplace(path, Entry{texture, texture});
    return texture;
}

void Textures::forgetFiles()
{
    // Unlike forget(), this drops the weak halves too, so the next load reads the file even if the
    // old texture is in use.
    table().clear();
    SpareTextures::clear();
}

void Textures::forget(Texture* texture)
{
    if (texture) forget(texture->getPath());
}

void Textures::forget(std::string_view path)
{
    const auto found = table().find(path);
    // The path may be a view into the texture that is released here, so it must not be read
    // afterwards.
    if (found != table().end()) found->second.held = nullptr;
}

}  // namespace engine
