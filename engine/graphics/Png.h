#pragma once

#include "engine/graphics/Image.h"

#include <optional>

/// Reads the kind of PNG that is used for sheets, several times faster than the general library. It has 8 bits for each of red,
/// green, blue and alpha, and isn't interlaced.
namespace engine::png {

constexpr unsigned kLargestSide = 16384;

/// Without pixels; 0 × 0 for a PNG that is incomplete or too large, and nothing for another format.
std::optional<Image> readSize(std::span<const std::uint8_t> file);

/// 0 × 0 for a damaged PNG, and nothing for another kind or format. Reuses the memory of `room` for the pixels.
std::optional<Image> read(std::span<const std::uint8_t> file, std::vector<std::uint8_t> room = {});

void multiplyByAlpha(std::span<const std::uint8_t> plain, std::uint8_t* multiplied);  ///< whole pixels

}  // namespace engine::png
