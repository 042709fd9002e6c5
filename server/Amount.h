#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace server {

/// Gold or wood, calculated as in the game's purse: seven digits and a power of ten, of any size, never below zero.
class Amount {
public:
    Amount() = default;
    explicit Amount(std::string_view text);  ///< "1234567E+12" or plain digits; anything else is 0

    std::string text() const;

    friend Amount operator+(Amount a, Amount b);
    friend Amount operator-(Amount a, Amount b);  ///< a `b` too small to change the seven digits costs nothing
    auto operator<=>(const Amount&) const = default;

private:
    Amount(std::int64_t digits, std::int64_t power);

    std::int64_t power_ = INT32_MIN;  // first, because comparisons begin with it
    std::int64_t digits_ = 0;
};

}  // namespace server
