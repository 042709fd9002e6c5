/*
 * Checks the conversions between values and text: format with its placeholders, the number
 * readers, toText, and the two ways to cut a text into parts. Most tests are tables of an input
 * and its exact result. Input that does not fit gives a defined result, such as 0 or the unchanged
 * placeholder.
 */
#include "engine/core/Format.h"

using namespace engine;

TEST(Format, FormatsLikePrintfIfTheArgumentFits)
{
    // Numbers are converted to what the placeholder asks for, so 2.9 gives 2 with %d. A precision
    // for text counts bytes but keeps characters whole: of two Korean characters with 3 bytes
    // each, %.4s keeps one.
    const std::pair<std::string, std::string> cases[] = {
        {format("%d%%, %s!", 50, "done"), "50%, done!"},
        {format("%lld %u %x %X", std::int64_t(-9007199254740993), 7u, 255, 255), "-9007199254740993 7 ff FF"},
        {format("%05d|%-5d|%+d|%.3d|%5.2f|%-8s|%8s|", -42, 42, 42, 7, 3.14159, "ab", "cd"), "-0042|42   |+42|007| 3.14|ab      |      cd|"},
        {format("%f %.0f %e %g %g", 0.5, 2.5, 12345.678, 0.0001, 1e20), "0.500000 2 1.234568e+04 0.0001 1e+20"},
        {format("%c%c", 'o', 107), "ok"},
        {format("%d %f %s %s %s", 2.9, 3, 4, 0.1f, 100000.0), "2 3.000000 4 0.1 100000"},
        {format("%.4s|", "\uac00\ub098"), "\uac00|"},
        {format("%05f|%5f", std::numeric_limits<double>::infinity(), -std::numeric_limits<double>::infinity()), "  inf| -inf"},
        {format("%.30f", 1e308).substr(0, 5), "10000"},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

TEST(Format, LeavesPlaceholdersThatDoNotFit)
{
    // An argument of the wrong type is used up although its placeholder stays, so "%d %s" with two
    // texts gives "%d next". Inserted text is not searched for placeholders again.
    const std::pair<std::string, std::string> cases[] = {
        {format("100% sure, %n %q %", 1), "100% sure, %n %q %"},
        {format("%d %s", "text", "next"), "%d next"},
        {format("%s %s", "one"), "one %s"},
        {format("%2$s of %1$d, %2$.1s", 7, "Gold"), "Gold of 7, G"},
        {format("%3$s %0$s %1$", 7), "%3$s %0$s %1$"},
        {format("%s", "one", "two"), "one"},
        {format("%s", "%d%s"), "%d%s"},
        {format("%s|", static_cast<const char*>(nullptr)), "|"},
        {format("%100d %99999999999d %.31f %*d", 1), "%100d %99999999999d %.31f %*d"},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

TEST(Numbers, AreReadUpToTheFirstOtherCharacter)
{
    // A number beyond the range gives 0 and not the nearest limit, and the digits must follow the
    // sign directly.
    const std::pair<std::string_view, int> whole[] = {
        {" \t+12ab", 12}, {"-2147483648", INT_MIN}, {"2147483648", 0}, {"", 0}, {"+-5", 0}, {"--5", 0}, {"0x10", 0}, {"3.9", 3},
        {"- 5", 0}};
    for (const auto& [text, number] : whole) EXPECT_EQ(toInt(text), number) << text;
    const std::pair<std::string_view, double> reals[] = {{" 0.5", 0.5}, {"1e3x", 1000}, {"-.5", -0.5}, {"inf", 0}, {"-nan", 0},
                                                         {"0x10", 0},   {"1e999", 0},   {"+2", 2},     {"0,5", 0}};
    for (const auto& [text, number] : reals) EXPECT_EQ(toDouble(text), number) << text;
    EXPECT_EQ(toInt64("-9223372036854775808"), INT64_MIN);
}

TEST(Numbers, AreWrittenWithTheFewestDigitsThatReadBackTheSame)
{
    for (const double number : {0.1, 1.0 / 3, 1e15, 123456789012345678.0, 1e-7, -0.5, 1e300}) EXPECT_EQ(toDouble(toText(number)), number);
    EXPECT_EQ(toText(100000.0), "100000");
    // A float needs its own overload of the rule: widened to double, this value would need many
    // more digits to read back the same.
    EXPECT_EQ(toText(0.1f), "0.1");
    EXPECT_EQ(toText(UINT64_MAX), "18446744073709551615");
}

TEST(Texts, AreSplitAtSeparators)
{
    using testing::ElementsAre;
    EXPECT_THAT(split("a,,b;c,", ",;"), ElementsAre("a", "b", "c"));
    // split drops empty parts, but a text of nothing but separators comes back whole. fields keeps
    // empty parts except the one after a final separator.
    EXPECT_THAT(split(",,", ","), ElementsAre(",,"));
    EXPECT_TRUE(split("", ",").empty());
    EXPECT_TRUE(split("a", "").empty());
    EXPECT_THAT(fields("a,,b,", ','), ElementsAre("a", "", "b"));
    EXPECT_THAT(fields(",", ','), ElementsAre(""));
    EXPECT_TRUE(fields("", ',').empty());
}
