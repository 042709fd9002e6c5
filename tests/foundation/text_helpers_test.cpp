/*
 * Checks three small helpers for displayed values: durations as text, unit letters for powers of a
 * thousand, and an integer that stops at fixed limits. The integer's shortened form uses the same
 * kind of units. Where digits or smaller time units do not fit into a text, they are cut off and
 * never rounded up.
 */
#include "foundation/ConvertAlphabet.h"
#include "foundation/PInteger.h"
#include "foundation/StringHelper.h"

#include <gtest/gtest.h>

namespace {

TEST(StringHelper, ShowsADurationByItsLargestUnit)
{
    struct Case {
        long seconds;
        const char* text;
    };
    // Smaller units are dropped, so one second less than a day is still 23h. Negative durations
    // count as zero, and only days go without a leading zero.
    for (const auto& [seconds, text] : std::initializer_list<Case>{{-5, "00s"},
                                                                   {0, "00s"},
                                                                   {59, "59s"},
                                                                   {60, "01m"},
                                                                   {3'599, "59m"},
                                                                   {3'600, "01h"},
                                                                   {86'399, "23h"},
                                                                   {86'400, "1d"},
                                                                   {864'000, "10d"}}) {
        EXPECT_EQ(StringHelper::getMinimumFormatTime(seconds), text);
    }
}

TEST(StringHelper, AddsUnitsThatAreNotShownToTheNext)
{
    using enum StringHelper::TimeStrFormat;
    // 93,784 = 86,400 + 2 × 3,600 + 3 × 60 + 4. Without DAY the day turns into 24 more hours,
    // hence 26h below.
    EXPECT_EQ(StringHelper::getStrTimeFormatted(93'784, DAY | HOUR | MINUTE | SECOND), "1d 02h 03m 04s");
    EXPECT_EQ(StringHelper::getStrTimeFormatted(93'784, HOUR | MINUTE | SECOND), "26h 03m 04s");
    // The missing second has no smaller unit to go to and is dropped, while the space after the
    // minutes stays.
    EXPECT_EQ(StringHelper::getStrTimeFormatted(3'661, HOUR | MINUTE), "01h 01m ");
    EXPECT_EQ(StringHelper::getStrTimeFormatted(59, DAY | SECOND), "0d 59s");
}

TEST(ConvertAlphabet, NamesEveryThousandfold)
{
    struct Case {
        long groups;
        const char* unit;
    };
    // The sign is ignored. After four single units the pairs begin with AA at 5; there are 26 × 26
    // of them, so ZZ is 680 and three letters start at 681.
    for (const auto& [groups, unit] : std::initializer_list<Case>{
             {1, "K"}, {-2, "M"}, {4, "T"}, {5, "AA"}, {17, "AM"}, {30, "AZ"}, {31, "BA"}, {680, "ZZ"}, {681, "AAA"}}) {
        EXPECT_EQ(ConvertAlphabet::convert(groups), unit);
    }
    EXPECT_EQ(ConvertAlphabet::getAlphabet(26), "Z");
    // Positions outside the alphabet give an empty text.
    EXPECT_EQ(ConvertAlphabet::getAlphabet(27), "");
    EXPECT_EQ(ConvertAlphabet::directAlphabet(0), "");
}

TEST(PInteger, StopsAtItsLimits)
{
    // The true sum of 3,000,000,000 does not fit into an int, so the limit must be applied before
    // the result is narrowed.
    EXPECT_EQ((PInteger(1'500'000'000) + 1'500'000'000).to_number(), 2'000'000'000);
    EXPECT_EQ((PInteger(-1'500'000'000) - 1'500'000'000).to_number(), -2'000'000'000);
    EXPECT_EQ((PInteger(100'000) * 100'000).to_number(), 2'000'000'000);
    EXPECT_EQ(PInteger(3'000'000'000L).to_number(), 2'000'000'000);
    EXPECT_EQ((PInteger(7) / 0).to_number(), 0);
    EXPECT_EQ((PInteger(-7) % 2).to_number(), -1);
    // Parsing skips leading spaces and stops at the first character that is not a digit.
    EXPECT_EQ(PInteger("  42 rubies").to_number(), 42);
    EXPECT_EQ(PInteger("-99999999999999999999").to_number(), -2'000'000'000);
}

TEST(PInteger, ComparesItsMarkFirst)
{
    const PInteger three = 3;
    EXPECT_LT(three, 5);
    EXPECT_GT(three, -3);
    EXPECT_LT(PInteger(-5), -3);
    // Works even on a const object. Afterwards three is less than one although its digits are
    // larger, because the mark decides first.
    three.flip_positive();
    EXPECT_LT(three, PInteger::ONE);
}

TEST(PInteger, ShortensAmountsWithoutCountingTheMinus)
{
    struct Case {
        int value;
        const char* text;
    };
    // An int above 2,000,000,000 keeps its value when constructed, so the largest one shows 2.14B.
    // The length is judged without the minus: -999 has four characters but stays unshortened.
    for (const auto& [value, text] : std::initializer_list<Case>{{999, "999"},
                                                                 {1'000, "1.00K"},
                                                                 {123'456, "123.45K"},
                                                                 {2'147'483'647, "2.14B"},
                                                                 {-999, "-999"},
                                                                 {-1'234, "-1.23K"},
                                                                 {-123'456, "-123.45K"}}) {
        EXPECT_EQ(PInteger(value).to_currency(), text);
    }
}

}  // namespace
