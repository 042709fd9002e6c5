#pragma once

#include "engine/graphics/Image.h"

#include <optional>

/// The one kind of PNG that sheets come in, read several times faster than the general library does: 8 bits for each of red,
/// green, blue and alpha, not interlaced.
namespace engine::png {

constexpr unsigned kLargestSide = 16384;

/// Without pixels; 0 × 0 for a PNG that is cut short or too large, and nothing for another format.
std::optional<Image> readSize(std::span<const std::uint8_t> file);

/// 0 × 0 for a damaged PNG; nothing for another kind or format. It takes the memory of `room` for the pixels.
std::optional<Image> read(std::span<const std::uint8_t> file, std::vector<std::uint8_t> room = {});

void multiplyByAlpha(std::span<const std::uint8_t> plain, std::uint8_t* multiplied);  ///< whole pixels

}  // namespace engine::png
