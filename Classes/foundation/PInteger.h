#pragma once

#include <compare>
#include <string>
#include <string_view>

/// A whole number that stops at two thousand million on either side instead of overflowing. Nothing uses it yet.
class PInteger {
public:
    static const PInteger ZERO, ONE;

    constexpr PInteger() = default;
    constexpr PInteger(int value) : value_(value), positive_(value >= 0) {}  ///< unchanged, even beyond the limits
    PInteger(long value) : PInteger(checkInteger(value)) {}
    explicit PInteger(std::string_view text);

    static PInteger checkInteger(long long value);

    PInteger& operator+=(PInteger other);
    PInteger& operator-=(PInteger other);
    PInteger& operator*=(PInteger other);
    PInteger& operator/=(PInteger other);  ///< division by zero gives zero
    PInteger& operator%=(PInteger other);  ///< the same
    friend PInteger operator+(PInteger a, PInteger b) { return a += b; }
    friend PInteger operator-(PInteger a, PInteger b) { return a -= b; }
    friend PInteger operator*(PInteger a, PInteger b) { return a *= b; }
    friend PInteger operator/(PInteger a, PInteger b) { return a /= b; }
    friend PInteger operator%(PInteger a, PInteger b) { return a %= b; }

    int compare(PInteger other) const;  ///< -1, 0 or 1
    friend bool operator==(PInteger a, PInteger b) { return a.compare(b) == 0; }
    friend std::strong_ordering operator<=>(PInteger a, PInteger b) { return a.compare(b) <=> 0; }

    /// Marks the number as negative, or removes the mark. This affects only comparisons.
    void flip_positive() const { positive_ = !positive_; }

    int to_number() const { return value_; }
    std::string to_string() const;
    std::string to_currency() const;  ///< "12.34K"

private:
    int value_ = 0;
    mutable bool positive_ = true;
};

inline constexpr PInteger PInteger::ZERO{0};
inline constexpr PInteger PInteger::ONE{1};
