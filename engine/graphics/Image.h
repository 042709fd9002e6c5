#pragma once

#include "engine/core/Color.h"

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

/// A picture in memory: rows from the top, four bytes a pixel, colours multiplied by alpha.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    static Image read(std::span<const std::uint8_t> file);      ///< PNG and other formats that the library knows; 0 × 0 if it is damaged
    static Image readSize(std::span<const std::uint8_t> file);  ///< without pixels, if the format allows it

    Color at(int x, int y) const;            ///< from the top left; transparent outside
    bool save(std::string_view path) const;  ///< as a PNG, anywhere in the file system
};

}  // namespace engine
