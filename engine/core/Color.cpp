/*
 * Turns float shares into bytes, so that 0.5 becomes 128: 127.5 plus 0.5, cut off.
 */
#include "engine/core/Color.h"

#include "engine/core/Numbers.h"

namespace engine {

static std::uint8_t toByte(float share) { return clampTo<std::uint8_t>(share * 255 + 0.5f); }

Color::Color(const ColorF& color) : r(toByte(color.r)), g(toByte(color.g)), b(toByte(color.b)), a(toByte(color.a)) {}

}  // namespace engine
