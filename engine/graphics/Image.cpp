#include "engine/graphics/Image.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <string>

namespace engine {

namespace {

constexpr int kLargestSide = 16384;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

void multiplyByAlpha(std::uint8_t* pixel)
{
    const unsigned alpha = pixel[3];
    if (alpha == 255) return;
    if (alpha == 0) return void(std::memset(pixel, 0, 4));
    for (int i = 0; i < 3; ++i) pixel[i] = std::uint8_t((pixel[i] * alpha + 127) / 255);
}

void divideByAlpha(std::uint8_t* pixel)
{
    const unsigned alpha = pixel[3];
    if (alpha == 0 || alpha == 255) return;
    for (int i = 0; i < 3; ++i) pixel[i] = std::uint8_t(std::min(255u, (pixel[i] * 255 + alpha / 2) / alpha));
}

unsigned bigEndian(const std::uint8_t* bytes)
{
    return unsigned(bytes[0]) << 24 | unsigned(bytes[1]) << 16 | unsigned(bytes[2]) << 8 | bytes[3];
}

bool isPng(std::span<const std::uint8_t> file)
{
    static constexpr std::uint8_t kStart[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n', 0, 0, 0, 13, 'I', 'H', 'D', 'R'};
    return file.size() > 45 && std::equal(std::begin(kStart), std::end(kStart), file.begin());
}

}  // namespace

Image Image::read(std::span<const std::uint8_t> file)
{
    const Image size = isPng(file) ? readSize(file) : Image{1, 1, {}};
    if (size.width == 0) return {};
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (!source) return {};
    Surface surface(IMG_Load_RW(source, 1), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface || surface->w > kLargestSide || surface->h > kLargestSide) return {};

    Image image{surface->w, surface->h, {}};
    const std::size_t length = std::size_t(image.width) * 4;
    image.pixels.reserve(length * image.height);
    for (int y = 0; y < image.height; ++y) {
        std::uint8_t* row = static_cast<std::uint8_t*>(surface->pixels) + std::size_t(y) * surface->pitch;
        for (std::size_t x = 0; x < length; x += 4) multiplyByAlpha(row + x);
        image.pixels.insert(image.pixels.end(), row, row + length);
    }
    return image;
}

Image Image::readSize(std::span<const std::uint8_t> file)
{
    if (!isPng(file)) {
        Image image = read(file);
        image.pixels.clear();
        return image;
    }
    // A file that was cut short lacks the last chunk.
    const bool whole = std::memcmp(&file[file.size() - 8], "IEND", 4) == 0;
    const unsigned width = bigEndian(&file[16]), height = bigEndian(&file[20]);
    if (!whole || width == 0 || height == 0 || width > kLargestSide || height > kLargestSide) return {};
    return {int(width), int(height), {}};
}

Color Image::at(int x, int y) const
{
    if (x < 0 || y < 0 || x >= width || y >= height) return {0, 0, 0, 0};
    const std::uint8_t* pixel = &pixels[(std::size_t(y) * width + x) * 4];
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

bool Image::save(std::string_view path) const
{
    if (pixels.empty()) return false;
    std::vector<std::uint8_t> plain = pixels;
    for (std::size_t i = 0; i < plain.size(); i += 4) divideByAlpha(&plain[i]);
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), std::string(path).c_str()) == 0;
}

}  // namespace engine
