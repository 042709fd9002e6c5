#pragma once

#include <cstdint>
#include <string>

/// Durations as short texts. Nothing uses it yet.
class StringHelper {
public:
    enum TimeStrFormat : unsigned { SECOND = 1, MINUTE = 2, HOUR = 4, DAY = 8 };
    friend constexpr TimeStrFormat operator|(TimeStrFormat a, TimeStrFormat b) { return TimeStrFormat(unsigned(a) | unsigned(b)); }

    static std::string getMinimumFormatTime(std::int64_t seconds);                       ///< only the largest unit: "03h"
    static std::string getStrTimeFormatted(std::int64_t seconds, TimeStrFormat format);  ///< "1d 02h 03m 04s"
};
