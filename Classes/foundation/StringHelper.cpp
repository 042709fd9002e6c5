/*
 * Splits a number of seconds into units by walking one table, either stopping at the first unit
 * that fits or collecting all the requested ones.
 */
#include "foundation/StringHelper.h"

#include "engine/core/Format.h"

namespace {

struct Unit {
    StringHelper::TimeStrFormat flag;
    std::int64_t seconds;
    const char* pattern;
};

// Must stay sorted from the largest unit down, as both functions depend on it.
constexpr Unit kUnits[] = {
    {StringHelper::DAY, 86400, "%dd"},
    {StringHelper::HOUR, 3600, "%02dh"},
    {StringHelper::MINUTE, 60, "%02dm"},
    {StringHelper::SECOND, 1, "%02ds"},
};

}  // namespace

std::string StringHelper::getMinimumFormatTime(std::int64_t seconds)
{
    for (const auto& unit : kUnits) {
        if (seconds >= unit.seconds) return engine::format(unit.pattern, seconds / unit.seconds);
    }
    // Reached for zero and for negative durations.
    return "00s";
}

std::string StringHelper::getStrTimeFormatted(std::int64_t seconds, TimeStrFormat format)
{
    std::string text;
    for (const auto& unit : kUnits) {
        if (!(format & unit.flag)) continue;
        text += engine::format(unit.pattern, seconds / unit.seconds);
        if (unit.flag != SECOND) text += ' ';
        // A unit that was not requested stays in the remainder: 3661 with HOUR and SECOND gives
        // "01h 61s".
        seconds %= unit.seconds;
    }
    return text;
}
