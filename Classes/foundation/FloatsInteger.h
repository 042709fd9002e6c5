#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

/// The number type for everything that grows without limit: gold, damage, power, rewards.
/// Seven digits and a power of ten. Arithmetic never fails: a result that is out of range, or a division by zero, gives zero.
class FloatsInteger {
public:
    static const FloatsInteger ZERO, ONE, MINUS_ONE;

    constexpr FloatsInteger() = default;
    template <std::integral T>
    FloatsInteger(T value) : FloatsInteger(std::int64_t(value), 0)
    {
    }
    FloatsInteger(std::int64_t value, std::int64_t power);  ///< value × 10^power
    explicit FloatsInteger(std::string_view text);          ///< "1500", "0.5", "1234567E+12"; any other text is zero

    friend FloatsInteger operator+(FloatsInteger a, FloatsInteger b);
    friend FloatsInteger operator-(FloatsInteger a, FloatsInteger b);
    friend FloatsInteger operator*(FloatsInteger a, FloatsInteger b);
    friend FloatsInteger operator/(FloatsInteger a, FloatsInteger b);
    FloatsInteger& operator+=(FloatsInteger other) { return *this = *this + other; }
    FloatsInteger& operator-=(FloatsInteger other) { return *this = *this - other; }
    FloatsInteger& operator*=(FloatsInteger other) { return *this = *this * other; }
    FloatsInteger& operator/=(FloatsInteger other) { return *this = *this / other; }
    FloatsInteger pow(std::int64_t power) const;  ///< keeps the sign of its base; zero for a negative power
    FloatsInteger pow(FloatsInteger power) const;

    int compare(FloatsInteger other) const;  ///< -1, 0 or 1
    friend bool operator==(FloatsInteger a, FloatsInteger b) { return a.significand_ == b.significand_ && a.exponent_ == b.exponent_; }
    friend bool operator<(FloatsInteger a, FloatsInteger b) { return a.compare(b) < 0; }
    friend bool operator>(FloatsInteger a, FloatsInteger b) { return a.compare(b) > 0; }
    friend bool operator<=(FloatsInteger a, FloatsInteger b) { return a.compare(b) <= 0; }
    friend bool operator>=(FloatsInteger a, FloatsInteger b) { return a.compare(b) >= 0; }

    bool isZero() const { return significand_ == 0; }
    void clear() { *this = {}; }
    void abs() { significand_ = significand_ < 0 ? -significand_ : significand_; }

    std::string toString() const;   ///< for players: "12.34M"
    std::string toStrJSON() const;  ///< for the server and for saved data: "1234567E+1"
    std::string toSimpleString() const { return toStrJSON(); }
    int toInt() const;            ///< whole part, clamped
    std::int64_t toLong() const;  ///< whole part, clamped
    double toDouble() const;

    std::int64_t getSignificand() const { return significand_; }  ///< seven digits, or 0
    std::int64_t getExponent() const { return exponent_; }        ///< of the first digit

private:
    struct Parts {};
    constexpr FloatsInteger(Parts, std::int64_t significand, std::int64_t exponent) : significand_(significand), exponent_(exponent) {}

    static FloatsInteger normal(std::int64_t value, std::int64_t power);
    static FloatsInteger sum(FloatsInteger a, FloatsInteger b, int reach);
    static FloatsInteger scaled(std::int64_t significand, std::int64_t exponent);

    std::int64_t significand_ = 0;
    std::int64_t exponent_ = 0;
};

inline constexpr FloatsInteger FloatsInteger::ZERO{};
inline constexpr FloatsInteger FloatsInteger::ONE{Parts{}, 1'000'000, 0};
inline constexpr FloatsInteger FloatsInteger::MINUS_ONE{Parts{}, -1'000'000, 0};
