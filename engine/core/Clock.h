#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// The game's only clock. It shows real time, or is advanced by hand, so that an hour of play takes seconds.
class Clock {
public:
    static std::int64_t now();       ///< nanoseconds since the start, never set back; continues while the phone sleeps
    static double seconds();         ///< the same in seconds
    static std::int64_t unixTime();  ///< the device's time in whole seconds; the player can change it

    static void driveByHand(std::int64_t unixTime);
    static void driveByItself();  ///< back to real time
    static bool isDrivenByHand();
    static void advance(double seconds);
    static void setUnixTime(std::int64_t unixTime);  ///< changes the device's time; only with a hand-driven clock
};

/// A calendar date and time, in UTC.
struct Date {
    int year = 1970;
    int month = 1;  ///< 1 to 12
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int weekday = 4;  ///< 0 is Sunday
    int yearDay = 0;  ///< from 0
};

Date dateAt(std::int64_t unixTime);
std::int64_t unixTimeOf(const Date& date);    ///< fields beyond their range carry over
std::string dateText(std::int64_t unixTime);  ///< "2021-03-04T05:06:07"
std::int64_t readDate(std::string_view text, std::int64_t fallback = 0);

}  // namespace engine
