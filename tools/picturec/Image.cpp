/*
 * Creates pictures in memory and moves them between cairo and PNG files. Reading is left to cairo,
 * while writing converts each pixel from cairo's premultiplied form and hands the result to
 * libpng. Failures to read or write become exceptions with the path.
 */
#include "tools/picturec/Image.h"

#include <png.h>

#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <vector>

Surface makeSurface(int width, int height) { return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)); }

Surface readPng(const std::filesystem::path& path)
{
    Surface surface(cairo_image_surface_create_from_png(path.c_str()));
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error(path.string() + ": can't be read");
    return surface;
}

void writePng(cairo_surface_t* surface, const std::filesystem::path& path)
{
    // Drawing may still be pending; cairo demands a flush before the pixels are read directly.
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    const unsigned char* source = cairo_image_surface_get_data(surface);

    // The file holds colours that are not multiplied by alpha.
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(width) * height * 4);
    std::uint8_t* target = pixels.data();
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x, target += 4) {
            std::uint32_t pixel;
            // A pixel is a 32-bit number in the machine's own byte order, with alpha in the top
            // byte. Rows are a stride apart, which can be more than 4 * width.
            std::memcpy(&pixel, source + y * stride + 4 * x, 4);
            const unsigned alpha = pixel >> 24;
            // The buffer is already zero, and there would be a division by zero below.
            if (!alpha) continue;
            // Red, green and blue lie at the shifts 16, 8 and 0. Adding half of alpha rounds: a
            // stored 64 with alpha 128 gives (64 * 255 + 64) / 128 = 128.
            for (int channel = 0; channel < 3; ++channel)
                target[channel] = static_cast<std::uint8_t>(((pixel >> (16 - 8 * channel) & 255) * 255 + alpha / 2) / alpha);
            target[3] = static_cast<std::uint8_t>(alpha);
        }
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(path.string() + ": " + image.message);
}
