#pragma once

#include "engine/core/Color.h"

#include <optional>
#include <string>
#include <string_view>

/// How letters, colours and bytes are written in texts.
namespace engine {

/// The letter at a byte, moving on behind it; 0 for broken bytes, which show nothing.
char32_t readLetter(std::string_view text, std::size_t& at);

/// "#ffcc00"; nothing for any other text.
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
