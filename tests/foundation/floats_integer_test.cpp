/*
 * Checks a decimal floating-point number with seven significant digits, stored as a significand
 * and a power of ten: 123 is 1,230,000 with exponent 2, meaning 1.23 × 10². Most results are
 * inexact by design, so the expected values fix the direction of rounding and the last digit as
 * well as the size. Results out of range become zero. Further tests cover ordering, the shortened
 * form for players, the exchange text and conversion to built-in types.
 */
#include "foundation/FloatsInteger.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

FloatsInteger number(const char* text) { return FloatsInteger(std::string_view(text)); }

// Compares the stored parts directly, so a value that is right but not normalized fails. Apart
// from zero, which has 0 in both parts, the significand has exactly seven digits.
void expectParts(FloatsInteger value, std::int64_t significand, std::int64_t exponent)
{
    EXPECT_EQ(value.getSignificand(), significand);
    EXPECT_EQ(value.getExponent(), exponent);
}

TEST(FloatsInteger, KeepsTheFirstSevenDigitsOfWholeNumbers)
{
    struct Case {
        std::int64_t value, significand, exponent;
    };
    // Surplus digits are rounded down, not toward zero: -12,345,678 becomes -1,234,568. For
    // -99,999,999 this gives -10,000,000, which has eight digits and is normalized to -1,000,000
    // with exponent 8.
    for (const auto& [value, significand, exponent] : std::initializer_list<Case>{
             {0, 0, 0},
             {1, 1'000'000, 0},
             {123, 1'230'000, 2},
             {12'345'678, 1'234'567, 7},
             {-12'345'678, -1'234'568, 7},
             {-99'999'999, -1'000'000, 8},
             {999'999'999'999'999'999, 9'999'999, 17},
             {std::numeric_limits<std::int64_t>::min(), -9'223'373, 18},
         }) {
        SCOPED_TRACE(value);
        expectParts(value, significand, exponent);
    }
    expectParts(FloatsInteger(15, 3), 1'500'000, 4);
}

TEST(FloatsInteger, ReadsPlainAndExchangeTexts)
{
    struct Case {
        const char* text;
        std::int64_t significand, exponent;
    };
    // Digits after the seventh are dropped, so 999999.9999999999 does not become a million. An
    // empty part before E is skipped, which makes E5 a plain 5, and anything from a second E on is
    // ignored. Texts without a number give zero.
    for (const auto& [text, significand, exponent] : std::initializer_list<Case>{
             {"1500", 1'500'000, 3},
             {"0.5", 5'000'000, -1},
             {"-3", -3'000'000, 0},
             {"1e3", 1'000'000, 3},
             {"123456789", 1'234'567, 8},
             {"999999.9999999999", 9'999'999, 5},
             {"1E+2", 1'000'000, 2},
             {"2.5E3", 2'500'000, 3},
             {"-5E0", -5'000'000, 0},
             {"1000000E+999999", 1'000'000, 1'000'005},
             {"E5", 5'000'000, 0},
             {"1E2E3", 1'000'000, 2},
             {"0.000009", 0, 0},
             {"", 0, 0},
             {"EE", 0, 0},
             {"gold", 0, 0},
             {"inf", 0, 0},
         }) {
        SCOPED_TRACE(text);
        expectParts(number(text), significand, exponent);
    }
}

TEST(FloatsInteger, AddsOnlyWhatAffectsItsDigits)
{
    EXPECT_EQ(FloatsInteger(1'234'567) + 1, 1'234'568);
    // The sum 123,456.01 needs eight digits, so the small part is lost.
    EXPECT_EQ(FloatsInteger(123'456) + number("0.01"), 123'456);
    EXPECT_EQ(FloatsInteger(1'234'567) - 1'234'567, FloatsInteger::ZERO);
    EXPECT_EQ(0 - FloatsInteger(5), -5);
    // Seven decades apart, a sum still loses one unit of the last digit, but a difference loses nothing.
    EXPECT_EQ(FloatsInteger(100'000'000) + -10, 99'999'900);
    // The last digit of 10^8 is worth 100, which is why the sum above falls by 100 and not by 10.
    EXPECT_EQ(FloatsInteger(100'000'000) - 10, 100'000'000);
    EXPECT_EQ(FloatsInteger(1) + number("1E99"), number("1E99"));
    // When the left side is too small to matter, the result is the right side with its sign
    // turned.
    EXPECT_EQ(FloatsInteger(1) - number("1E99"), number("-1E99"));
}

TEST(FloatsInteger, MultipliesInSinglePrecisionAndDividesToSixPlaces)
{
    // The exact product is 9,449,772,114,007; the final 3 instead of 2 comes from the
    // single-precision calculation.
    expectParts(FloatsInteger(1'234'567) * 7'654'321, 9'449'773, 12);
    // The significands are divided to six places, 1 / 3 = 0.333333, and only then normalized, so
    // the seventh digit is 0. The negative quotient below is rounded down to -0.333334.
    expectParts(FloatsInteger(10) / 3, 3'333'330, 0);
    expectParts(FloatsInteger(1) / 3, 3'333'330, -1);
    expectParts(FloatsInteger(-1) / 3, -3'333'340, -1);
    EXPECT_EQ(FloatsInteger(1'000) / FloatsInteger::MINUS_ONE, -1'000);
    // Dividing by zero gives zero and throws nothing.
    EXPECT_EQ(FloatsInteger(7) / 0, 0);
}

TEST(FloatsInteger, IsZeroWhereAResultIsOutOfRange)
{
    EXPECT_TRUE((number("0.0001") * number("0.0001")).isZero());
    // The exponents add up to 3,000,000,000, more than a 32-bit int can hold; the result is zero,
    // not a number with a wrapped exponent.
    EXPECT_TRUE((FloatsInteger(1, 1'500'000'000) * FloatsInteger(1, 1'500'000'000)).isZero());

    // Texts may have any exponent.
    const auto vast = number("1E9999999999999999999999"), tiny = number("1E-9999999999999999999999");
    // These 22-digit exponents do not even fit into 64 bits. Still, such numbers can be compared,
    // and adding a far smaller one returns the larger unchanged.
    EXPECT_TRUE((vast * vast).isZero());
    EXPECT_TRUE((vast / tiny).isZero());
    EXPECT_TRUE((vast + vast).isZero());
    EXPECT_EQ(vast + tiny, vast);
    EXPECT_GT(vast, tiny);
}

TEST(FloatsInteger, RaisesToPowersStepByStep)
{
    EXPECT_EQ(FloatsInteger(-2).pow(3), -8);
    // The base keeps its sign for even powers too, and 0 to the power of 0 is 0, so these results
    // differ from ordinary arithmetic.
    EXPECT_EQ(FloatsInteger(-2).pow(2), -4);
    EXPECT_EQ(FloatsInteger(0).pow(0), 0);
    EXPECT_EQ(FloatsInteger(5).pow(0), 1);
    EXPECT_EQ(FloatsInteger(5).pow(-1), 0);
    EXPECT_EQ(FloatsInteger(3).pow(FloatsInteger(4)), 81);

    // Every product is rounded, so the power must equal 49,999 single multiplications including
    // their accumulated error. A shortcut such as repeated squaring can round differently and fail
    // here.
    for (const char* text : {"1.0125", "1.5", "2", "9.87", "123.4", "1.000001", "0.99"}) {
        FloatsInteger product = number(text);
        for (int i = 1; i < 50'000; ++i) product *= number(text);
        EXPECT_EQ(number(text).pow(50'000), product) << text;
    }
}

TEST(FloatsInteger, CalculatesHugePowersFromADamagedTableAtOnce)
{
    EXPECT_TRUE(FloatsInteger(2).pow(std::numeric_limits<std::int64_t>::max()).isZero());
    EXPECT_EQ(FloatsInteger(1).pow(std::numeric_limits<std::int64_t>::max()), 1);
    // 2,000,000,000 × log10(2) is about 602,059,991. Dividing by a million leaves room for
    // rounding errors in the lower digits of the exponent.
    EXPECT_EQ(FloatsInteger(2).pow(2'000'000'000).getExponent() / 1'000'000, 602);  // 10^602,059,991
}

TEST(FloatsInteger, OrdersAllNumbers)
{
    // Must stay strictly ascending, because the expected results are taken from the positions in
    // this array.
    const FloatsInteger rising[] = {number("-1E50"), -5, -4, number("-0.5"), 0, number("0.001"), 1, 1'000, 1'001, number("1E50")};
    for (const auto& a : rising) {
        for (const auto& b : rising) {
            // Gives 1, 0 or -1 from the two addresses, so compare has to return exactly these
            // values and not just the right sign.
            EXPECT_EQ(a.compare(b), (&a > &b) - (&a < &b)) << a.toStrJSON() << " " << b.toStrJSON();
        }
    }
}

TEST(FloatsInteger, ShowsPlayersShortenedNumbersWithAUnit)
{
    struct Case {
        const char* text;
        const char* shown;
    };
    // Below 1 seven decimals are shown, from 1 up to 1,000 none. The exponent 1,000,005 of the
    // last case means 333,335 thousandfolds; after the first four units the letters count on from
    // AA and arrive at RYCK.
    for (const auto& [text, shown] : std::initializer_list<Case>{
             {"0", "0"},
             {"0.5", "0.5000000"},
             {"0.00001", "0.0000100"},
             {"1.5", "1"},
             {"12.5", "12"},
             {"123", "123"},
             {"1000", "1.00K"},
             {"1050", "1.05K"},
             {"999999.9", "999.99K"},
             {"1234567", "1.23M"},
             {"12345678", "12.34M"},
             {"-12345678", "-12.35M"},
             {"123456789012", "123.45B"},
             {"1E15", "1.00AA"},
             {"1.5E16", "15.00AA"},
             {"1000000E+999999", "1.00RYCK"},
         }) {
        EXPECT_EQ(number(text).toString(), shown) << text;
    }
}

TEST(FloatsInteger, ConvertsToExchangeTextAndBack)
{
    struct Case {
        const char* text;
        const char* sent;
    };
    // Fractions are dropped from the exchange text, and the plus sign after E appears only for
    // positive numbers.
    for (const auto& [text, sent] : std::initializer_list<Case>{
             {"0", "0"},
             {"0.5", "0"},
             {"1.5", "1E+0"},
             {"-5", "-5E0"},
             {"123", "123E+0"},
             {"1000000", "1000000E+0"},
             {"12345678", "1234567E+1"},
             {"-12345678", "-1234568E1"},
         }) {
        EXPECT_EQ(number(text).toStrJSON(), sent);
        // Compared as whole numbers, because 0.5 is sent as 0 and cannot come back.
        EXPECT_EQ(number(sent).toLong(), number(text).toLong());
    }
}

TEST(FloatsInteger, ConvertsToBuiltInNumbersWithinTheirRange)
{
    struct Case {
        const char* text;
        int whole;
        std::int64_t wide;
    };
    // Only seven digits are stored, so 2147483648 comes back as 2,147,483,000. Above the range of
    // int, 5E9 gives the largest int but 3E10 gives 2,000,000,000; large negative values stop at
    // the lowest int.
    for (const auto& [text, whole, wide] : std::initializer_list<Case>{
             {"0.9", 0, 0},
             {"-1.5", -1, -1},
             {"2147483648", 2'147'483'000, 2'147'483'000},
             {"5E9", 2'147'483'647, 5'000'000'000},
             {"3E10", 2'000'000'000, 30'000'000'000},
             {"-5E9", std::numeric_limits<int>::min(), -5'000'000'000},
             {"9.5E19", 2'000'000'000, 9'000'000'000'000'000'000},
             {"-1E99", std::numeric_limits<int>::min(), std::numeric_limits<std::int64_t>::min()},
         }) {
        EXPECT_EQ(number(text).toInt(), whole) << text;
        EXPECT_EQ(number(text).toLong(), wide) << text;
    }
    EXPECT_DOUBLE_EQ(number("1234.5").toDouble(), 1234.5);
    EXPECT_DOUBLE_EQ(number("0.25").toDouble(), 0.25);
    // Exponents far outside the range of double end in infinity or zero.
    EXPECT_EQ(number("1E999999999999").toDouble(), std::numeric_limits<double>::infinity());
    EXPECT_EQ(number("1E-999999999999").toDouble(), 0);
}

}  // namespace
