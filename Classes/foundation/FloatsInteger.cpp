#include "foundation/FloatsInteger.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "foundation/ConvertAlphabet.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace {

constexpr std::int64_t kLowest = 1'000'000;  // a significand has seven digits
constexpr std::int64_t kHighest = 9'999'999;
constexpr std::int64_t kLargestResult = 2'000'000'000;                // the largest exponent of a result
constexpr std::int64_t kLargestExponent = 4'000'000'000'000'000'000;  // the largest exponent of any number, so that two can be added
constexpr std::int64_t kSmallestProduct = -7;

constexpr auto kTens = [] {
    std::array<std::uint64_t, 20> tens{1};
    for (std::size_t i = 1; i < tens.size(); ++i) tens[i] = tens[i - 1] * 10;
    return tens;
}();

/// Rounds down, even for negative numbers.
template <class Whole>
constexpr Whole floorDivide(Whole number, Whole divisor)
{
    const auto quotient = number / divisor;
    return quotient - (number % divisor < 0);
}

template <class Real>
constexpr std::int64_t floorToInt(Real number)
{
    const auto whole = std::int64_t(number);
    return whole - (number < Real(whole));
}

/// Cuts the next part off the front of an exchange text, skipping empty parts between two marks.
std::string_view takePart(std::string_view& text)
{
    text.remove_prefix(std::min(text.find_first_not_of('E'), text.size()));
    const auto part = text.substr(0, text.find('E'));
    text.remove_prefix(part.size());
    return part;
}

}  // namespace

FloatsInteger::FloatsInteger(std::int64_t value, std::int64_t power)
    : FloatsInteger(normal(value, std::clamp(power, -kLargestExponent, kLargestExponent)))
{
}

FloatsInteger::FloatsInteger(std::string_view text)
{
    const double mantissa = engine::toDouble(takePart(text));
    const auto power = clampTo<std::int64_t>(engine::toDouble(takePart(text)));
    if (!std::isfinite(mantissa) || std::abs(mantissa) < 0.00001) return;

    auto shift = int(std::floor(std::log10(std::abs(mantissa)))) - 6;
    const auto digits = [&] {
        const double scale = std::pow(10.0, std::abs(shift));
        return floorToInt(shift > 0 ? mantissa / scale : mantissa * scale);
    };
    auto significand = digits();
    if (std::abs(significand) < kLowest) {  // the logarithm was rounded up
        --shift;
        significand = digits();
    }
    *this = FloatsInteger(significand, std::clamp(power, -kLargestExponent, kLargestExponent) + shift);
}

/// value × 10^power with exactly seven digits.
FloatsInteger FloatsInteger::normal(std::int64_t value, std::int64_t power)
{
    if (value == 0) return {};
    const auto magnitude = value < 0 ? -std::uint64_t(value) : std::uint64_t(value);
    int surplus = 0;
    while (magnitude >= kTens[surplus + 7]) ++surplus;
    while (magnitude < kTens[surplus + 6]) --surplus;

    FloatsInteger result(Parts{}, value, power + surplus + 6);
    if (surplus == 1)
        result.significand_ = floorDivide<std::int64_t>(value, 10);
    else if (surplus > 0)
        result.significand_ = floorDivide(value, std::int64_t(kTens[surplus]));
    else if (surplus < 0)
        result.significand_ = value * std::int64_t(kTens[-surplus]);

    if (result.significand_ < -kHighest) {  // -99,999,999 is rounded down to -10,000,000
        result.significand_ /= 10;
        ++result.exponent_;
    }
    return result;
}

/// The sum of two numbers. If one is more than "reach" decades smaller, it has no effect.
FloatsInteger FloatsInteger::sum(FloatsInteger a, FloatsInteger b, int reach)
{
    if (b.isZero()) return a;
    if (a.isZero()) return b;
    const auto distance = a.exponent_ - b.exponent_;
    if (distance > reach) return a;
    if (distance < -reach) return b;

    if (distance > 0) b.significand_ = floorDivide(int(b.significand_), int(kTens[distance]));
    if (distance < 0) a.significand_ = floorDivide(int(a.significand_), int(kTens[-distance]));
    const auto result = normal(a.significand_ + b.significand_, std::max(a.exponent_, b.exponent_) - 6);
    return std::abs(result.exponent_) > kLargestResult ? ZERO : result;
}

/// A product or quotient, which may have one digit too many or too few.
FloatsInteger FloatsInteger::scaled(std::int64_t significand, std::int64_t exponent)
{
    const auto magnitude = std::abs(significand);
    if (magnitude > kHighest) {
        significand /= 10;
        ++exponent;
    } else if (magnitude < kLowest) {
        significand *= 10;
        --exponent;
    }
    if (exponent < kSmallestProduct || exponent > kLargestResult) return {};
    return {Parts{}, significand, exponent};
}

FloatsInteger operator+(FloatsInteger a, FloatsInteger b) { return FloatsInteger::sum(a, b, 7); }

FloatsInteger operator-(FloatsInteger a, FloatsInteger b)
{
    b.significand_ = -b.significand_;
    return FloatsInteger::sum(a, b, 6);  // one decade less than for an addition: stored amounts were calculated with these rules
}

FloatsInteger operator*(FloatsInteger a, FloatsInteger b)
{
    if (a.isZero() || b.isZero()) return {};
    // Single precision at every step, because the last digit is part of the game's rules.
    const float product = float(a.significand_) / 1'000'000.f * (float(b.significand_) / 1'000'000.f) * 1'000'000.f;
    return FloatsInteger::scaled(floorToInt(product), a.exponent_ + b.exponent_);
}

FloatsInteger operator/(FloatsInteger a, FloatsInteger b)
{
    if (a.isZero() || b.isZero()) return {};
    if (b == FloatsInteger::ONE) return a;
    if (b == FloatsInteger::MINUS_ONE) return {FloatsInteger::Parts{}, -a.significand_, a.exponent_};
    const double quotient = double(a.significand_) / double(b.significand_) * 1'000'000.0;
    return FloatsInteger::scaled(floorToInt(quotient), a.exponent_ - b.exponent_);
}

FloatsInteger FloatsInteger::pow(std::int64_t power) const
{
    if (isZero() || power < 0) return {};
    if (power == 0) return ONE;

    FloatsInteger base = *this;
    base.abs();
    FloatsInteger result = base;

    // Each product is rounded, so exponentiation by squaring would give another result. But the digits of a product depend only on those of
    // the previous one, so they repeat sooner or later, and then all full cycles are skipped at once.
    FloatsInteger seen = result;
    std::int64_t round = 0;
    std::int64_t longestRound = 16;
    for (auto left = power - 1; left > 0 && !result.isZero(); --left) {
        result *= base;
        ++round;
        if (result.significand_ == seen.significand_) {
            const auto growth = result.exponent_ - seen.exponent_;
            auto rounds = (left - 1) / round;
            if (growth > 0) rounds = std::min(rounds, (kLargestResult - result.exponent_) / growth);
            if (growth < 0) rounds = std::min(rounds, (result.exponent_ - kSmallestProduct) / -growth);
            result.exponent_ += rounds * growth;
            left -= rounds * round;
        }
        if (round == longestRound) {
            seen = result;
            round = 0;
            longestRound *= 2;
        }
    }
    if (significand_ < 0) result.significand_ = -result.significand_;
    return result;
}

FloatsInteger FloatsInteger::pow(FloatsInteger power) const
{
    if (power == ONE) return *this;
    return pow(std::int64_t(power.toInt()));
}

int FloatsInteger::compare(FloatsInteger other) const
{
    const auto order = [](std::int64_t a, std::int64_t b) { return int(a > b) - int(a < b); };
    const int sign = order(significand_, 0);
    const int otherSign = order(other.significand_, 0);
    if (sign != otherSign) return order(sign, otherSign);
    if (exponent_ != other.exponent_) return order(exponent_, other.exponent_) * sign;
    return order(significand_, other.significand_);
}

std::string FloatsInteger::toString() const
{
    if (isZero() || exponent_ < -6) return "0";
    if (exponent_ < 0) return format("%.07f", double(significand_) / double(kTens[-exponent_]) * double(0.000001f));

    const auto groups = exponent_ / 3;
    const auto millionths = significand_ * std::int64_t(kTens[exponent_ % 3]);
    if (groups == 0) return toText(millionths / 1'000'000);
    return format("%.02f%s", double(floorDivide<std::int64_t>(millionths, 10'000)) / 100, ConvertAlphabet::convert(groups));
}

std::string FloatsInteger::toStrJSON() const
{
    if (isZero() || exponent_ < 0) return "0";
    const auto digits = exponent_ < 6 ? significand_ / std::int64_t(kTens[6 - exponent_]) : significand_;
    const auto power = std::max<std::int64_t>(exponent_ - 6, 0);
    return toText(digits) + (digits < 0 ? "E" : "E+") + toText(power);
}

int FloatsInteger::toInt() const
{
    if (exponent_ < 0) return 0;
    if (exponent_ > 9 && significand_ > 2'000'000) return 2'000'000'000;  // even for less than 1.5E10: prices and goals depend on it
    return clampTo<int>(toLong());
}

std::int64_t FloatsInteger::toLong() const
{
    if (exponent_ < 0) return 0;
    if (exponent_ > 18 && significand_ > 9'000'000) return 9'000'000'000'000'000'000;
    const double power = double(kTens[std::min<std::int64_t>(exponent_, 19)]);  // 10^19 is out of range anyway
    return clampTo<std::int64_t>(double(significand_) * power / 1'000'000.0);
}

double FloatsInteger::toDouble() const
{
    double number = double(significand_) / 1'000'000.0;
    const double step = exponent_ < 0 ? 0.1 : 10.0;
    for (auto left = std::abs(exponent_); left > 0 && number != 0 && std::isfinite(number); --left) number *= step;
    return number;
}
