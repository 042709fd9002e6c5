#include "engine/graphics/Image.h"

#include "engine/graphics/Png.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>
#include <string>

namespace engine {

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

void divideByAlpha(std::uint8_t* pixel)
{
    const unsigned alpha = pixel[3];
    if (alpha == 0 || alpha == 255) return;
    for (int i = 0; i < 3; ++i) pixel[i] = std::uint8_t(std::min(255u, (pixel[i] * 255 + alpha / 2) / alpha));
}

}  // namespace

Image Image::read(std::span<const std::uint8_t> file)
{
    if (auto image = png::read(file)) return std::move(*image);
    SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (!source) return {};
    Surface surface(IMG_Load_RW(source, 1), SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface || unsigned(std::max(surface->w, surface->h)) > png::kLargestSide) return {};

    Image image{surface->w, surface->h, {}};
    const std::size_t length = std::size_t(image.width) * 4;
    image.pixels.resize(length * image.height);
    for (std::size_t y = 0; y < std::size_t(image.height); ++y)
        png::multiplyByAlpha({static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch, length}, &image.pixels[y * length]);
    return image;
}

Image Image::readSize(std::span<const std::uint8_t> file)
{
    if (auto size = png::readSize(file)) return *size;
    const Image image = read(file);
    return {image.width, image.height, {}};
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
