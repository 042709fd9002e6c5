/*
 * Calculates with whole numbers as a sign and a list of base 10^8 segments, lowest first. The free
 * functions work on the lists alone and ignore signs; the members choose the sign, call them and
 * finish with settle(). Highest segments are never left at zero, and zero itself is an empty
 * positive list. Comparing, counting digits and printing rely on this form, so new operations must
 * restore it.
 */
#include "foundation/BigInteger.h"

#include "engine/core/Numbers.h"
#include "foundation/FftMultiply.h"
#include "foundation/ShortAmount.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <istream>
#include <ostream>

namespace {

constexpr std::uint64_t kBase = 100'000'000;
constexpr int kWidth = 8;                        // decimal digits per segment
constexpr std::size_t kLongProduct = 1'048'576;  // pairs of segments from which on the transform is faster

using Segments = std::vector<std::uint32_t>;

void dropLeadingZeros(Segments& number)
{
    while (!number.empty() && number.back() == 0) number.pop_back();
}

// Compares sizes first, which is valid only without leading zeros. For equal sizes the highest
// segment that differs decides.
int order(const Segments& a, const Segments& b)
{
    if (a.size() != b.size()) return a.size() < b.size() ? -1 : 1;
    const auto [left, right] = std::mismatch(a.rbegin(), a.rend(), b.rbegin());
    return left == a.rend() ? 0 : *left < *right ? -1 : 1;
}

void increase(Segments& number, const Segments& by)
{
    number.resize(std::max(number.size(), by.size()));
    std::uint32_t carry = 0;
    for (std::size_t i = 0; i < number.size(); ++i) {
        // Once the shorter number is used up and nothing is carried, the remaining segments are
        // already right.
        if (i >= by.size() && !carry) return;
        // At most 99,999,999 * 2 + 1, which fits 32 bits. Each segment is read before it is
        // written, so a number can be added to itself.
        const auto sum = number[i] + (i < by.size() ? by[i] : 0) + carry;
        carry = sum >= kBase;
        number[i] = std::uint32_t(carry ? sum - kBase : sum);
    }
    if (carry) number.push_back(carry);
}

/// The subtrahend must not be larger than the number.
void decrease(Segments& number, const Segments& by)
{
    std::uint32_t borrow = 0;
    for (std::size_t i = 0; i < number.size(); ++i) {
        if (i >= by.size() && !borrow) break;
        const auto taken = (i < by.size() ? by[i] : 0) + borrow;
        borrow = number[i] < taken;
        // Taking 1 from the segments {0, 1}, which is 10^8, borrows: the lowest becomes 99,999,999
        // and the next 0, which is then dropped.
        number[i] = std::uint32_t(number[i] + (borrow ? kBase : 0) - taken);
    }
    dropLeadingZeros(number);
}

Segments multiply(const Segments& a, const Segments& b)
{
    // 1024 by 1024 segments still use the loops below; 1024 by 1025 go to the transform.
    if (a.size() * b.size() > kLongProduct) return fftMultiply(a, b);

    std::vector<std::uint64_t> sums(a.size() + b.size());
    const auto carryOver = [&sums] {
        for (std::size_t i = 0; i + 1 < sums.size(); ++i) {
            sums[i + 1] += sums[i] / kBase;
            sums[i] %= kBase;
        }
    };
    // Each row adds at most one product to a sum, and 1800 * 10^16 stays below 2^64, about 1.84 *
    // 10^19. The rest leaves room for what carryOver() keeps or moves up.
    constexpr std::size_t kRowsThatFit = 1800;  // products below 10^16 in 64 bits
    for (std::size_t i = 0; i < a.size(); ++i) {
        for (std::size_t j = 0; j < b.size(); ++j) sums[i + j] += std::uint64_t(a[i]) * b[j];
        if (i % kRowsThatFit == kRowsThatFit - 1) carryOver();
    }
    carryOver();
    Segments product(sums.begin(), sums.end());
    dropLeadingZeros(product);
    return product;
}

void scaleUp(Segments& number, std::uint64_t factor)
{
    std::uint64_t carry = 0;
    for (auto& segment : number) {
        carry += segment * factor;
        segment = std::uint32_t(carry % kBase);
        carry /= kBase;
    }
    // The carry is smaller than the factor. One segment holds it as long as the factor doesn't
    // exceed the base.
    if (carry) number.push_back(std::uint32_t(carry));
}

/// Returns the remainder.
std::uint64_t scaleDown(Segments& number, std::uint64_t divisor)
{
    std::uint64_t rest = 0;
    for (auto segment = number.rbegin(); segment != number.rend(); ++segment) {
        // The rest is below the divisor, so each quotient digit fits a segment. A divisor up to
        // the base keeps this sum within 64 bits.
        rest = rest * kBase + *segment;
        *segment = std::uint32_t(rest / divisor);
        rest %= divisor;
    }
    dropLeadingZeros(number);
    return rest;
}

/// Subtracts the divisor, shifted by some segments, from the dividend as many times as guessed. The guess may be one too high; returns the
/// correct count.
std::uint64_t takeAway(Segments& dividend, const Segments& divisor, std::size_t shift, std::uint64_t guess)
{
    std::uint64_t carry = 0;
    const auto take = [&](std::uint32_t& segment, std::uint64_t amount) {
        carry += amount;
        const auto taken = carry % kBase;
        // Moves up both the high part of the product and, if this segment was too small, a borrow
        // of 1.
        carry = carry / kBase + (segment < taken);
        segment = std::uint32_t(segment + (segment < taken ? kBase : 0) - taken);
    };
    for (std::size_t i = 0; i < divisor.size(); ++i) take(dividend[shift + i], divisor[i] * guess);
    // The segment above the divisor's highest takes what is still carried. If something remains
    // even then, the guess was too high.
    take(dividend[shift + divisor.size()], 0);
    if (!carry) return guess;

    // Adds the divisor back once. The carry out of the highest segment is dropped, because it
    // cancels the borrow that was left over.
    std::uint64_t sum = 0;
    for (std::size_t i = 0; i <= divisor.size(); ++i) {
        sum += dividend[shift + i] + std::uint64_t(i < divisor.size() ? divisor[i] : 0);
        dividend[shift + i] = std::uint32_t(sum % kBase);
        sum /= kBase;
    }
    return guess - 1;
}

/// Long division. Returns the quotient, and leaves the remainder in the dividend.
Segments divide(Segments& dividend, Segments divisor)
{
    // A smaller dividend is already the remainder, and the quotient is zero.
    if (order(dividend, divisor) < 0) return {};
    // Handled apart because the guess below needs the divisor's two highest segments.
    if (divisor.size() == 1) {
        Segments quotient = std::move(dividend);
        dividend = {std::uint32_t(scaleDown(quotient, divisor.front()))};
        dropLeadingZeros(dividend);
        return quotient;
    }

    // If the divisor's first segment is large, the first segments alone give a good guess.
    const auto scale = kBase / (divisor.back() + 1);
    // A highest segment of 3 gives the scale 25,000,000 and becomes at least 75,000,000. It can't
    // overflow, so the divisor keeps its length. Scaling both numbers leaves the quotient
    // unchanged.
    scaleUp(divisor, scale);
    scaleUp(dividend, scale);
    // The first guess and takeAway() both need a segment above the highest one.
    dividend.push_back(0);

    const auto top = divisor.size();
    Segments quotient(dividend.size() - top);
    for (auto i = quotient.size(); i-- > 0;) {
        const auto leading = dividend[i + top] * kBase + dividend[i + top - 1];
        auto guess = std::min(leading / divisor[top - 1], kBase - 1);
        auto rest = leading - guess * divisor[top - 1];
        // The second segment corrects the guess. For 10^16 / (5 * 10^15 + 1) the first guess is 2
        // with rest 0; as 2 * 1 > 0, it drops to 1, the right digit. From a rest of kBase on, the
        // condition can't hold, and checking first keeps the multiplication from overflowing.
        while (rest < kBase && guess * divisor[top - 2] > rest * kBase + dividend[i + top - 2]) {
            --guess;
            rest += divisor[top - 1];
        }
        quotient[i] = std::uint32_t(takeAway(dividend, divisor, i, guess));
    }
    dropLeadingZeros(quotient);
    // The remainder was scaled like the dividend, so this brings it back to its true size.
    scaleDown(dividend, scale);
    return quotient;
}

}  // namespace

const BigInteger BigInteger::ZERO;
const BigInteger BigInteger::ONE(1);

BigInteger::BigInteger(long long value) : positive_(value >= 0)
{
    // Negating the unsigned value also works for the lowest long long, whose positive counterpart
    // doesn't fit the signed type.
    for (auto rest = positive_ ? std::uint64_t(value) : -std::uint64_t(value); rest > 0; rest /= kBase) {
        segments_.push_back(std::uint32_t(rest % kBase));
    }
}

BigInteger::BigInteger(std::string_view text) : positive_(!text.starts_with('-'))
{
    if (!positive_) text.remove_prefix(1);
    while (!text.empty()) {
        // Cuts from the end, so only the highest piece can be short: "1234567890" gives 34567890,
        // then 12.
        const auto start = text.size() - std::min<std::size_t>(text.size(), kWidth);
        std::uint32_t segment = 0;
        std::from_chars(text.data() + start, text.data() + text.size(), segment);
        segments_.push_back(segment);
        text = text.substr(0, start);
    }
    // Removes zeros written in front and turns "-0" into plain zero.
    settle();
}

BigInteger& BigInteger::settle()
{
    dropLeadingZeros(segments_);
    if (segments_.empty()) positive_ = true;
    return *this;
}

// Equal signs add the amounts. Otherwise the smaller is taken from the larger, whose sign wins: 5
// + (-8) leaves 3 and becomes -3. Subtraction comes here with the other sign reversed.
BigInteger& BigInteger::add(const Segments& other, bool positive)
{
    if (positive == positive_) {
        increase(segments_, other);
    } else if (order(segments_, other) >= 0) {
        decrease(segments_, other);
    } else {
        auto rest = other;
        decrease(rest, segments_);
        segments_ = std::move(rest);
        positive_ = positive;
    }
    return settle();
}

BigInteger& BigInteger::operator*=(const BigInteger& other)
{
    positive_ = positive_ == other.positive_;
    segments_ = multiply(segments_, other.segments_);
    return settle();
}

BigInteger& BigInteger::operator/=(const BigInteger& other)
{
    if (other.segments_.empty()) throw arithmetic_error("Divide by zero");
    positive_ = positive_ == other.positive_;
    // Only amounts are divided, which truncates toward zero: -7 / 2 gives -3.
    segments_ = divide(segments_, other.segments_);
    return settle();
}

BigInteger& BigInteger::operator%=(const BigInteger& other)
{
    if (other.segments_.empty()) throw arithmetic_error("Divide by zero");
    // The quotient is dropped and the remainder stays in segments_ with the old sign: -7 % 2 gives
    // -1.
    divide(segments_, other.segments_);
    return settle();
}

// Squares repeatedly and multiplies in the powers whose bit is set: for 13 these are x, x^4 and
// x^8. A power of 0 or less gives 1.
BigInteger& BigInteger::pow(int power)
{
    BigInteger square = std::exchange(*this, ONE);
    for (; power > 0; power /= 2) {
        if (power % 2) *this *= square;
        // Skips the last square, which would be the largest and isn't needed.
        if (power > 1) square *= square;
    }
    return *this;
}

int BigInteger::compare(const BigInteger& other) const
{
    if (positive_ != other.positive_) return positive_ ? 1 : -1;
    // Of two negative numbers the one with the larger amount is smaller, hence the swapped order.
    return positive_ ? order(segments_, other.segments_) : order(other.segments_, segments_);
}

int BigInteger::digits() const
{
    if (segments_.empty()) return 0;
    int count = int(segments_.size() - 1) * kWidth;
    for (auto rest = segments_.back(); rest > 0; rest /= 10) ++count;
    return count;
}

int BigInteger::trailing_zeros() const
{
    if (segments_.empty()) return 1;
    int count = 0;
    auto segment = segments_.begin();
    // Stops at the latest at the highest segment, which is never zero. 10^9 is {0, 10} and counts
    // 8 + 1.
    for (; *segment == 0; ++segment) count += kWidth;
    for (auto rest = *segment; rest % 10 == 0; rest /= 10) ++count;
    return count;
}

std::string BigInteger::to_string() const
{
    if (segments_.empty()) return "0";
    std::string text(std::size_t(digits()), '0');
    auto place = text.rbegin();
    for (const auto segment : segments_) {
        // Lower segments fill all eight places, zeros included, while the highest stops at the
        // front of the text: {34, 12} becomes "1200000034".
        const auto end = text.rend() - place < kWidth ? text.rend() : place + kWidth;
        for (auto rest = segment; place != end; rest /= 10) *place++ = char('0' + rest % 10);
    }
    return positive_ ? text : "-" + text;
}

std::string BigInteger::to_currency() const
{
    if (digits() >= 405) return "overflow";
    const auto text = to_string();
    // The sign is split off, so shortAmount() gets digits only.
    return positive_ ? shortAmount(text) : "-" + shortAmount(std::string_view(text).substr(1));
}

int BigInteger::to_number() const { return engine::clampTo<int>(to_real()); }

long double BigInteger::to_real() const { return std::strtold(to_string().c_str(), nullptr); }

std::ostream& operator<<(std::ostream& stream, const BigInteger& number) { return stream << number.to_string(); }

std::istream& operator>>(std::istream& stream, BigInteger& number)
{
    const auto isDigit = [](int letter) { return letter >= '0' && letter <= '9'; };
    std::string text;
    while (stream && !isDigit(stream.peek()) && text.empty()) {
        // A minus ends the skipping, so "x-12" reads -12. If the stream ends before a digit or
        // minus, get() makes it fail and the number becomes 0.
        if (stream.get() == '-') text = "-";
    }
    while (stream && isDigit(stream.peek())) text += char(stream.get());
    number = BigInteger(text);
    return stream;
}
