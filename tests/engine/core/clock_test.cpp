/*
 * Checks the clock while it is driven by hand, and the conversions between Unix time, Date and
 * text, with gmtime_r as the reference.
 */
#include "engine/core/Clock.h"

#include <ctime>

using namespace engine;

TEST(Clock, WhenDrivenByHandAdvancesBothTimesButOnlyTheDevicesTimeCanJump)
{
    Clock::driveByHand(1000);
    const std::int64_t start = Clock::now();
    // 72000 steps of 0.05 s must give 3600 s to the nanosecond, so no rounding error may build up.
    // The negative step that follows changes nothing.
    for (int frame = 0; frame < 72000; ++frame) Clock::advance(0.05);
    Clock::advance(-5);
    EXPECT_EQ(Clock::now() - start, 3600'000'000'000);
    EXPECT_EQ(Clock::unixTime(), 4600);

    Clock::setUnixTime(50);
    EXPECT_EQ(Clock::unixTime(), 50);
    Clock::driveByItself();
    EXPECT_GE(Clock::now() - start, 3600'000'000'000);
}

TEST(Dates, AgreeWithTheSystemsCalendar)
{
    // Runs from the start of year 0 to the end of 9999. The odd 3671 s shift the time of day, so
    // hours, minutes and seconds vary too.
    for (std::time_t time = -62167219200; time < 253402300799; time += 86400 * 97 + 3671) {
        std::tm expected{};
        gmtime_r(&time, &expected);
        const Date date = dateAt(time);
        ASSERT_EQ(std::tuple(date.year - 1900, date.month - 1, date.day, date.hour, date.weekday, date.yearDay),
                  std::tuple(expected.tm_year, expected.tm_mon, expected.tm_mday, expected.tm_hour, expected.tm_wday, expected.tm_yday));
        ASSERT_EQ(readDate(dateText(time)), time);
    }
}

TEST(Dates, CarryOverAndStopAtTheEndsOfTheCalendar)
{
    EXPECT_EQ(dateText(unixTimeOf({.year = 2021, .month = 4, .day = 31})), "2021-05-01T00:00:00");
    // Month 0 is December 2020, and one hour before its first day is 23:00 on November 30.
    EXPECT_EQ(dateText(unixTimeOf({.year = 2021, .month = 0, .day = 1, .hour = -1})), "2020-11-30T23:00:00");
    EXPECT_EQ(dateText(INT64_MAX), "9999-12-31T23:59:59");
    EXPECT_EQ(dateText(readDate("2021-3-4T5:6:7.250Z")), "2021-03-04T05:06:07");
    for (const char* text : {"", "2021-03-04", "2021-03-04T05:06:", "soon"}) EXPECT_EQ(readDate(text, -1), -1) << text;
}
