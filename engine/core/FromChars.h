#pragma once

#include <fast_float/fast_float.h>

#include <charconv>
#include <cmath>
#include <type_traits>

namespace engine {

/// std::from_chars, which phones' libraries lack for floating-point numbers. Infinity is out of range.
template <class T>
std::from_chars_result fromChars(const char* begin, const char* end, T& number)
{
    if constexpr (std::is_floating_point_v<T>) {
        T read = 0;
        const auto [next, error] = fast_float::from_chars(begin, end, read);
        if (std::isinf(read)) return {next, std::errc::result_out_of_range};
        if (error == std::errc()) number = read;
        return {next, error};
    } else {
        return std::from_chars(begin, end, number);
    }
}

}  // namespace engine
