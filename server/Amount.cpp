#include "server/Amount.h"

#include <charconv>
#include <cmath>

namespace server {
namespace {

constexpr int kDigits = 7;
constexpr std::int64_t kLowest = 1'000'000;

std::int64_t tenTo(std::int64_t power) { return power <= 0 ? 1 : 10 * tenTo(power - 1); }

}  // namespace

Amount::Amount(std::int64_t digits, std::int64_t power)
{
    if (digits <= 0) return;
    for (; digits >= 10 * kLowest; ++power) digits /= 10;
    for (; digits < kLowest; --power) digits *= 10;
    digits_ = digits;
    power_ = power;
}

Amount::Amount(std::string_view text)
{
    constexpr std::size_t kMostRead = 18;
    const auto whole = text.substr(0, text.find_first_not_of("0123456789"));
    const auto read = whole.substr(0, kMostRead);
    std::int64_t digits = 0;
    int power = 0;
    std::from_chars(read.begin(), read.end(), digits);
    if (text.substr(whole.size()).starts_with("E+")) std::from_chars(whole.end() + 2, text.end(), power);
    *this = Amount(digits, power + std::int64_t(whole.size() - read.size()));
}

std::string Amount::text() const
{
    constexpr int kLastPlainPower = 8;
    if (power_ <= -kDigits) return "0";
    if (power_ > kLastPlainPower) return std::to_string(digits_) + "E+" + std::to_string(power_);
    return std::to_string(digits_ * tenTo(power_) / tenTo(-power_));
}

Amount operator+(Amount a, Amount b)
{
    if (a < b) std::swap(a, b);
    const std::int64_t distance = a.power_ - b.power_;
    return distance >= kDigits ? a : Amount(a.digits_ + b.digits_ / tenTo(distance), a.power_);
}

Amount operator-(Amount a, Amount b)
{
    if (a <= b) return {};
    const std::int64_t distance = a.power_ - b.power_;
    return distance >= kDigits ? a : Amount(a.digits_ - (b.digits_ + tenTo(distance) - 1) / tenTo(distance), a.power_);
}

}  // namespace server
