#include "engine/core/Clock.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <ctime>

namespace engine {

namespace {

constexpr std::int64_t kSecond = 1'000'000'000;

// Read from any thread, moved on the main thread.
std::atomic<bool> byHand{false};
std::atomic<std::int64_t> start{0};         // of real time; 0 until somebody asks for the time
std::atomic<std::int64_t> handTime{0};      // steady nanoseconds
std::atomic<std::int64_t> unixBase{0};      // the device's time ...
std::atomic<std::int64_t> unixBaseTime{0};  // ... at this steady time

std::int64_t systemTime()
{
    // The plain steady clock stands still while the phone sleeps.
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC;
#endif
    timespec time{};
    clock_gettime(clock, &time);
    return time.tv_sec * kSecond + time.tv_nsec;
}

std::int64_t realTime()
{
    const std::int64_t time = systemTime();
    std::int64_t began = 0;
    if (start.compare_exchange_strong(began, time, std::memory_order_relaxed)) return 0;
    return std::max<std::int64_t>(0, time - began);
}

}  // namespace

std::int64_t Clock::now() { return byHand.load(std::memory_order_relaxed) ? handTime.load(std::memory_order_relaxed) : realTime(); }
double Clock::seconds() { return double(now()) / double(kSecond); }

std::int64_t Clock::unixTime()
{
    if (!byHand.load(std::memory_order_relaxed)) return std::time(nullptr);
    return unixBase.load(std::memory_order_relaxed) +
           (handTime.load(std::memory_order_relaxed) - unixBaseTime.load(std::memory_order_relaxed)) / kSecond;
}

void Clock::driveByHand(std::int64_t unixTime)
{
    if (!byHand) {
        // Begins on a whole second, at 0 when nobody has asked before, so that a run repeats exactly.
        handTime = start == 0 ? 0 : (realTime() / kSecond + 1) * kSecond;
        byHand = true;
    }
    setUnixTime(unixTime);
}

void Clock::driveByItself()
{
    if (!byHand) return;
    start = systemTime() - handTime;
    byHand = false;
}

bool Clock::isDrivenByHand() { return byHand; }

void Clock::advance(double seconds)
{
    if (byHand && seconds > 0) handTime += clampTo<std::int64_t>(std::round(seconds * double(kSecond)));
}

void Clock::setUnixTime(std::int64_t unixTime)
{
    if (!byHand) return;
    unixBase = unixTime;
    unixBaseTime = handTime.load();
}

// The calendar counts in eras of 400 years, with years that begin in March: the leap day is then the last one.

namespace {

constexpr std::int64_t kDay = 86400;
constexpr std::int64_t kFirstTime = -62167219200;  // 0000-01-01T00:00:00
constexpr std::int64_t kLastTime = 253402300799;   // 9999-12-31T23:59:59

std::int64_t floorDivide(std::int64_t number, std::int64_t divisor) { return number / divisor - (number % divisor < 0 ? 1 : 0); }

std::int64_t daysTo(std::int64_t year, int month, std::int64_t day)
{
    if (month <= 2) --year;
    const std::int64_t era = floorDivide(year, 400);
    const std::int64_t yearOfEra = year - era * 400;
    const std::int64_t dayOfYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146097 + yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear - 719468;
}

}  // namespace

Date dateAt(std::int64_t unixTime)
{
    unixTime = std::clamp(unixTime, kFirstTime, kLastTime);
    const std::int64_t days = floorDivide(unixTime, kDay);
    const int seconds = int(unixTime - days * kDay);

    const std::int64_t shifted = days + 719468;
    const std::int64_t era = floorDivide(shifted, 146097);
    const int dayOfEra = int(shifted - era * 146097);
    const int yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
    const int dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const int monthFromMarch = (5 * dayOfYear + 2) / 153;

    Date date;
    date.month = monthFromMarch < 10 ? monthFromMarch + 3 : monthFromMarch - 9;
    date.year = int(yearOfEra + era * 400) + (date.month <= 2 ? 1 : 0);
    date.day = dayOfYear - (153 * monthFromMarch + 2) / 5 + 1;
    date.hour = seconds / 3600;
    date.minute = seconds / 60 % 60;
    date.second = seconds % 60;
    date.weekday = int(((days + 4) % 7 + 7) % 7);
    date.yearDay = int(days - daysTo(date.year, 1, 1));
    return date;
}

std::int64_t unixTimeOf(const Date& date)
{
    const std::int64_t months = std::int64_t(date.month) - 1;
    const std::int64_t year = date.year + floorDivide(months, 12);
    const int month = int(months - floorDivide(months, 12) * 12) + 1;
    const std::int64_t time =
        daysTo(year, month, date.day) * kDay + std::int64_t(date.hour) * 3600 + std::int64_t(date.minute) * 60 + date.second;
    return std::clamp(time, kFirstTime, kLastTime);
}

std::string dateText(std::int64_t unixTime)
{
    const Date date = dateAt(unixTime);
    return format("%04d-%02d-%02dT%02d:%02d:%02d", date.year, date.month, date.day, date.hour, date.minute, date.second);
}

std::int64_t readDate(std::string_view text, std::int64_t fallback)
{
    Date date;
    int* const parts[] = {&date.year, &date.month, &date.day, &date.hour, &date.minute, &date.second};
    constexpr std::string_view kSeparators = "--T::";
    std::size_t place = 0;
    for (std::size_t i = 0; i < std::size(parts); ++i) {
        const std::size_t end = std::min(text.find_first_not_of("0123456789", place), text.size());
        if (end == place || end - place > 9) return fallback;
        *parts[i] = toInt(text.substr(place, end - place));
        if (i == kSeparators.size()) break;
        if (end == text.size() || text[end] != kSeparators[i]) return fallback;
        place = end + 1;
    }
    const bool canBe =
        date.month >= 1 && date.month <= 12 && date.day >= 1 && date.day <= 31 && date.hour < 24 && date.minute < 60 && date.second <= 61;
    return canBe ? unixTimeOf(date) : fallback;
}

}  // namespace engine
