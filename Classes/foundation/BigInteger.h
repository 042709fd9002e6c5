#pragma once

#include <compare>
#include <cstdint>
#include <iosfwd>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// An exact whole number of any length. Nothing uses it yet.
class BigInteger {
public:
    class arithmetic_error : public std::runtime_error {
    public:
        using std::runtime_error::runtime_error;
    };

    static const BigInteger ZERO, ONE;

    BigInteger() = default;
    BigInteger(long long value);
    explicit BigInteger(std::string_view text);  ///< digits, with an optional "-" in front

    BigInteger& operator+=(const BigInteger& other) { return add(other.segments_, other.positive_); }
    BigInteger& operator-=(const BigInteger& other) { return add(other.segments_, !other.positive_); }
    BigInteger& operator*=(const BigInteger& other);
    BigInteger& operator/=(const BigInteger& other);  ///< truncated toward zero; throws arithmetic_error for a zero divisor
    BigInteger& operator%=(const BigInteger& other);  ///< has the sign of the dividend; throws for zero too
    friend BigInteger operator+(BigInteger a, const BigInteger& b) { return a += b; }
    friend BigInteger operator-(BigInteger a, const BigInteger& b) { return a -= b; }
    friend BigInteger operator*(BigInteger a, const BigInteger& b) { return a *= b; }
    friend BigInteger operator/(BigInteger a, const BigInteger& b) { return a /= b; }
    friend BigInteger operator%(BigInteger a, const BigInteger& b) { return a %= b; }
    BigInteger& pow(int power);  ///< changes this number

    int compare(const BigInteger& other) const;  ///< -1, 0 or 1
    friend bool operator==(const BigInteger& a, const BigInteger& b) = default;
    friend std::strong_ordering operator<=>(const BigInteger& a, const BigInteger& b) { return a.compare(b) <=> 0; }

    void clear() { *this = {}; }
    void abs() { positive_ = true; }
    int digits() const;          ///< how many; 0 for zero
    int trailing_zeros() const;  ///< 1 for zero

    std::string to_string() const;
    std::string to_currency() const;  ///< "12.34K"; "overflow" for 405 digits or more
    int to_number() const;            ///< clamped
    long double to_real() const;
    int to_builtin() const { return segments_.empty() ? 0 : int(segments_.front()); }  ///< the lowest eight digits

    friend std::ostream& operator<<(std::ostream& stream, const BigInteger& number);
    friend std::istream& operator>>(std::istream& stream, BigInteger& number);  ///< skips anything before the number

private:
    using Segments = std::vector<std::uint32_t>;  ///< eight decimal digits each, lowest first, without leading zeros

    BigInteger& add(const Segments& other, bool positive);
    BigInteger& settle();

    Segments segments_;
    bool positive_ = true;  ///< also for zero
};
