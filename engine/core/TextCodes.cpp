/*
 * Decodes UTF-8 letters and hexadecimal colours, and rejects malformed input. readLetter() moves
 * forward by at least one byte even on damage, so a loop over a text comes to its end.
 */
#include "engine/core/TextCodes.h"

#include <charconv>
#include <cstdint>

namespace engine {

char32_t readLetter(std::string_view text, std::size_t& at)
{
    // Bytes after the end read as 0, which the check for following bytes rejects, so a cut-off
    // letter counts as damaged.
    const auto byte = [&](std::size_t i) { return i < text.size() ? std::uint8_t(text[i]) : 0u; };
    const unsigned first = byte(at);
    const int more = first < 0x80                    ? 0
                     : first >= 0xC2 && first < 0xE0 ? 1
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : -1;
    if (more <= 0) {
        ++at;
        return more == 0 ? first : 0;
    }
    // For E2 82 AC, more is 2 and the mask 0x0F; the bits 2, 02 and 2C then give 0x20AC.
    char32_t code = first & (0x3F >> more);
    for (int i = 1; i <= more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) {
            // Stops at the wrong byte instead of after it, because it may begin the next letter.
            at += i;
            return 0;
        }
        code = code << 6 | (byte(at + i) & 0x3F);
    }
    at += 1 + more;
    constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};
    // Rejects codes written with too many bytes, surrogates and codes above the Unicode range.
    const bool valid = code >= kSmallest[more] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return valid ? code : 0;
}

std::optional<Color> readColor(std::string_view text)
{
    if (text.size() != 7 || text[0] != '#') return {};
    unsigned value = 0;
    const char* const end = text.data() + text.size();
    // Parsing must reach the end, so "#12345g" gives nothing.
    if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return {};
    return Color(int(value >> 16), int(value >> 8 & 0xFF), int(value & 0xFF));
}

}  // namespace engine
