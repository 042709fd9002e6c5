#pragma once

#include "engine/core/Color.h"

#include <optional>
#include <string>
#include <string_view>

/// Conversions between texts and letters, colours and bytes.
namespace engine {

/// Reads the letter at a position, and moves the position after it. Returns 0 for damaged bytes, which aren't shown.
char32_t readLetter(std::string_view text, std::size_t& at);

/// Reads a colour such as "#ffcc00"; nothing for any other text.
std::optional<Color> readColor(std::string_view text);

/// Two lower-case digits for each byte.
inline std::string hexadecimal(const void* bytes, std::size_t count)
{
    constexpr char kDigits[] = "0123456789abcdef";
    const auto* each = static_cast<const unsigned char*>(bytes);
    std::string text;
    text.reserve(2 * count);
    for (const auto* end = each + count; each != end; ++each) text += {kDigits[*each >> 4], kDigits[*each & 15]};
    return text;
}

}  // namespace engine
