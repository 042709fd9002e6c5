/*
 * Each operator widens its operands to long long, where no sum or product of two ints can
 * overflow, and passes the result through checkInteger(). That builds a new number, so the mark
 * set by flip_positive() is lost and follows the sign again.
 */
#include "foundation/PInteger.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "foundation/ShortAmount.h"

#include <algorithm>

PInteger::PInteger(std::string_view text) : PInteger(checkInteger(engine::clampTo<long long>(engine::toDouble(text)))) {}

PInteger PInteger::checkInteger(long long value)
{
    constexpr long long kLimit = 2'000'000'000;
    return int(std::clamp(value, -kLimit, kLimit));
}

PInteger& PInteger::operator+=(PInteger other) { return *this = checkInteger((long long)value_ + other.value_); }
PInteger& PInteger::operator-=(PInteger other) { return *this = checkInteger((long long)value_ - other.value_); }
PInteger& PInteger::operator*=(PInteger other) { return *this = checkInteger((long long)value_ * other.value_); }
PInteger& PInteger::operator/=(PInteger other) { return *this = other.value_ == 0 ? ZERO : checkInteger((long long)value_ / other.value_); }
PInteger& PInteger::operator%=(PInteger other) { return *this = other.value_ == 0 ? ZERO : checkInteger((long long)value_ % other.value_); }

int PInteger::compare(PInteger other) const
{
    // The marks decide before the values: a flipped 5 is less than 3, yet greater than -7, whose
    // mark is the same.
    if (positive_ != other.positive_) return positive_ ? 1 : -1;
    return int(value_ > other.value_) - int(value_ < other.value_);
}

std::string PInteger::to_string() const { return engine::toText(value_); }

std::string PInteger::to_currency() const
{
    const auto text = to_string();
    // The sign must come off first, as shortAmount() counts it as a digit: "-123" would become
    // "-.12K".
    return value_ < 0 ? "-" + shortAmount(std::string_view(text).substr(1)) : shortAmount(text);
}
