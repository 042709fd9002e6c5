/*
 * Tells the time since it was first read, and converts between Unix time and calendar dates. The
 * time comes either from TimeSource or, after driveByHand(), from a counter that moves only
 * through advance(). Switching in either direction doesn't set now() back. Unix time by hand is a
 * base plus the seconds counted since it was set. Dates are limited to the years 0 to 9999.
 */
#include "engine/core/Clock.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/TimeSource.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>

namespace engine {

namespace {

constexpr std::int64_t kSecond = 1'000'000'000;

// Read by all threads, changed only by the main thread.
std::atomic<bool> byHand{false};
std::atomic<std::int64_t> start{0};         // in real time; 0 until the time is first read
std::atomic<std::int64_t> handTime{0};      // steady nanoseconds
std::atomic<std::int64_t> unixBase{0};      // the device's time ...
std::atomic<std::int64_t> unixBaseTime{0};  // ... at this steady time

std::int64_t realTime()
{
    const std::int64_t time = TimeSource::get().now();
    std::int64_t began = 0;
    // Only the first reader sets the start and gets 0. If another thread was faster, began now
    // holds its start, which may be later than our time; hence the limit at 0 below.
    if (start.compare_exchange_strong(began, time, std::memory_order_relaxed)) return 0;
    return std::max<std::int64_t>(0, time - began);
}

}  // namespace

std::int64_t Clock::now() { return byHand.load(std::memory_order_relaxed) ? handTime.load(std::memory_order_relaxed) : realTime(); }
double Clock::seconds() { return double(now()) / double(kSecond); }

std::int64_t Clock::unixTime()
{
    if (!byHand.load(std::memory_order_relaxed)) return TimeSource::get().unixTime();
    // With a base of 1000 set at 3 s, 5.5 s gives 1002: the division drops the half.
    return unixBase.load(std::memory_order_relaxed) +
           (handTime.load(std::memory_order_relaxed) - unixBaseTime.load(std::memory_order_relaxed)) / kSecond;
}

void Clock::driveByHand(std::int64_t unixTime)
{
    if (!byHand) {
        // Begins on a whole second, at 0 if the time hasn't been read before, so that runs are exactly repeatable.
        handTime = start == 0 ? 0 : (realTime() / kSecond + 1) * kSecond;
        byHand = true;
    }
    setUnixTime(unixTime);
}

void Clock::driveByItself()
{
    if (!byHand) return;
    // Moves the start so that the time goes on from handTime: if the source says 100 s and
    // handTime is 7 s, the start is 93 s.
    start = TimeSource::get().now() - handTime;
    byHand = false;
}

bool Clock::isDrivenByHand() { return byHand; }

void Clock::advance(double seconds)
{
    // A step is rounded to whole nanoseconds: 1/60 s adds 16,666,667.
    if (byHand && seconds > 0) handTime += clampTo<std::int64_t>(std::round(seconds * double(kSecond)));
}

void Clock::setUnixTime(std::int64_t unixTime)
{
    if (!byHand) return;
    unixBase = unixTime;
    unixBaseTime = handTime.load();
}

namespace {

constexpr std::int64_t kFirstTime = -62167219200;  // 0000-01-01T00:00:00
constexpr std::int64_t kLastTime = 253402300799;   // 9999-12-31T23:59:59

}  // namespace

Date dateAt(std::int64_t unixTime)
{
    using namespace std::chrono;
    const sys_seconds time(seconds(std::clamp(unixTime, kFirstTime, kLastTime)));
    // Rounds down also before 1970: -1 is the last second of 1969-12-31, not a time on 1970-01-01.
    const sys_days today = floor<days>(time);
    const year_month_day date = today;
    const hh_mm_ss clock(time - today);
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            int(clock.hours().count()),
            int(clock.minutes().count()),
            int(clock.seconds().count()),
            int(weekday(today).c_encoding()),
            int((today - sys_days(date.year() / January / 1)).count())};
}

std::int64_t unixTimeOf(const Date& date)
{
    using namespace std::chrono;
    constexpr int kFar = 15'000;  // years; the calendar's types support twice as many
    // Parts beyond their range carry over: month 14 of 2023 is February 2024, and day 0 is the
    // last day of the month before.
    const year_month month = year(std::clamp(date.year, -kFar, kFar)) / January + months(std::clamp(date.month, -12 * kFar, 12 * kFar) - 1);
    const sys_seconds time =
        sys_days(month / 1) + days(std::int64_t(date.day) - 1) + hours(date.hour) + minutes(date.minute) + seconds(date.second);
    return std::clamp<std::int64_t>(time.time_since_epoch().count(), kFirstTime, kLastTime);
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
        // Nine digits at most, so that the number fits an int.
        if (end == place || end - place > 9) return fallback;
        *parts[i] = toInt(text.substr(place, end - place));
        // Text after the seconds is ignored.
        if (i == kSeparators.size()) break;
        if (end == text.size() || text[end] != kSeparators[i]) return fallback;
        place = end + 1;
    }
    // This checks each part alone; unixTimeOf() carries what is left, so April 31 becomes May 1.
    const bool canBe =
        date.month >= 1 && date.month <= 12 && date.day >= 1 && date.day <= 31 && date.hour < 24 && date.minute < 60 && date.second <= 61;
    return canBe ? unixTimeOf(date) : fallback;
}

}  // namespace engine
