#pragma once

#include <limits>
#include <type_traits>
#include <utility>

namespace engine {

/// Converts a number to a smaller type: fractions are cut off, numbers that don't fit become the nearest limit,
/// and not-a-number becomes 0.
template <class To, class From>
constexpr To clampTo(From number)
{
    using Limits = std::numeric_limits<To>;
    if constexpr (std::is_floating_point_v<From>) {
        if (number != number) return 0;
        // The upper limit of a wide type is rounded up to a power of two, which no longer fits.
        if (number >= static_cast<From>(Limits::max())) return Limits::max();
        if (number <= static_cast<From>(Limits::lowest())) return Limits::lowest();
        return static_cast<To>(number);
    } else {
        if (std::cmp_greater(number, Limits::max())) return Limits::max();
        if (std::cmp_less(number, Limits::lowest())) return Limits::lowest();
        return static_cast<To>(number);
    }
}

/// Four letters as a number, with the first in the highest byte: code4("idle") is 0x69646C65.
consteval int code4(const char (&text)[5])
{
    return int(unsigned(text[0]) << 24 | unsigned(text[1]) << 16 | unsigned(text[2]) << 8 | unsigned(text[3]));
}

}  // namespace engine
