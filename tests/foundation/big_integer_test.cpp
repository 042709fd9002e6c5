/*
 * Checks long signed decimal integers: reading and writing them, their arithmetic, and a fast
 * product for very long factors. Expected values are either written out or rebuilt another way: a
 * quotient is multiplied back, and a long product is assembled from short ones. Random operands go
 * through the same text parser as the literal ones, so a mistake in parsing can also surface in
 * the arithmetic tests.
 */
#include "foundation/BigInteger.h"
#include "foundation/FftMultiply.h"

#include "engine/core/Random.h"

#include <gtest/gtest.h>

#include <limits>
#include <sstream>

namespace {

BigInteger number(std::string_view text) { return BigInteger(text); }

BigInteger randomNumber(engine::Random& random, int digits)
{
    // The first digit is never 0, so the number has exactly the wanted length and can serve as a
    // divisor.
    std::string text(1, char('1' + random.integer(0, 8)));
    // Runs of 0 and 9 cause carries that random digits almost never do.
    while (int(text.size()) < digits) text.append(std::size_t(random.integer(1, 12)), "0995"[random.integer(0, 3)]);
    // The last run can overshoot by up to 11 digits, so the text is cut to length.
    return number(text.substr(0, std::size_t(digits)));
}

TEST(BigInteger, ReadsAndWritesDecimalTexts)
{
    struct Case {
        const char* text;
        const char* written;
    };
    for (const auto& [text, written] : std::initializer_list<Case>{
             {"", "0"}, {"-", "0"}, {"-0", "0"}, {"00012", "12"}, {"100000001", "100000001"}, {"-100000000", "-100000000"}}) {
        EXPECT_EQ(number(text).to_string(), written);
    }
    // This value has no positive counterpart in its own type, so taking its absolute value as a
    // long long would overflow.
    EXPECT_EQ(BigInteger(std::numeric_limits<long long>::min()).to_string(), "-9223372036854775808");

    // Reading skips everything before a number, and at the end of the stream it stores zero
    // instead of leaving the old 5.
    std::istringstream stream("gold: -12345678901234567890, ruby 7");
    BigInteger gold, ruby, nothing(5);
    stream >> gold >> ruby >> nothing;
    EXPECT_EQ(gold.to_string(), "-12345678901234567890");
    EXPECT_EQ(ruby, 7);
    EXPECT_EQ(nothing, BigInteger::ZERO);
}

TEST(BigInteger, CalculatesWithSigns)
{
    EXPECT_EQ(BigInteger(-5) + 5, BigInteger::ZERO);
    EXPECT_EQ(BigInteger(3) - 5, -2);
    EXPECT_EQ(BigInteger(-3) - -5, 2);
    EXPECT_EQ(BigInteger(99'999'999) + 1, 100'000'000);
    EXPECT_EQ(BigInteger(0) * -7, BigInteger::ZERO);
    // Division cuts toward zero and the remainder takes the sign of the dividend: -3 * 2 + -1 =
    // -7.
    EXPECT_EQ(BigInteger(-7) / 2, -3);
    EXPECT_EQ(BigInteger(-7) % 2, -1);
    EXPECT_EQ(BigInteger(7) % -2, 1);
    EXPECT_EQ(BigInteger(-6) % 3, BigInteger::ZERO);
    EXPECT_EQ(BigInteger(-2).pow(3), -8);
    EXPECT_EQ(BigInteger(0).pow(0), 1);
    EXPECT_EQ(BigInteger(10).pow(30).to_string(), "1" + std::string(30, '0'));
    EXPECT_LT(BigInteger(-5), -4);
    EXPECT_LT(number("-100000000000"), 3);

    BigInteger same(7);
    // Both operands are one object here, so the subtraction must not rely on its right side
    // staying unchanged while it writes the result.
    EXPECT_EQ(same -= same, BigInteger::ZERO);
}

TEST(BigInteger, RefusesToDivideByZero)
{
    BigInteger seven(7);
    // The plus signs turn both lambdas into plain function pointers; without them the two types
    // would differ and the list could not be deduced.
    for (const auto& divide : {+[](BigInteger& n) { n /= 0; }, +[](BigInteger& n) { n %= 0; }}) {
        try {
            divide(seven);
            FAIL();
        } catch (const BigInteger::arithmetic_error& error) {
            EXPECT_STREQ(error.what(), "Divide by zero");
        }
        // A refused division must leave the dividend untouched, and the second round uses it
        // again.
        EXPECT_EQ(seven, 7);
    }
}

TEST(BigInteger, QuotientAndRemainderRestoreTheDividend)
{
    engine::Random random(1);
    for (int i = 0; i < 3'000; ++i) {
        const auto a = randomNumber(random, random.integer(1, 120));
        const auto b = randomNumber(random, random.integer(1, 60));
        const auto rest = a % b;
        ASSERT_EQ(a / b * b + rest, a) << a << " / " << b;
        ASSERT_LT(rest, b);
        ASSERT_GE(rest, BigInteger::ZERO);
    }
}

TEST(BigInteger, FastProductEqualsTheSchoolbookProduct)
{
    // Each element holds eight decimal digits, lowest first: 99,999,999² = 99999998 00000001.
    EXPECT_EQ(fftMultiply({99'999'999}, {99'999'999}), (std::vector<std::uint32_t>{1, 99'999'998}));
    EXPECT_TRUE(fftMultiply({}, {5}).empty());

    // Numbers with 100,000 digits use the transform; in pieces of 8,000 digits they don't.
    engine::Random random(2);
    const auto a = randomNumber(random, 100'000).to_string();
    const auto b = randomNumber(random, 100'000);
    BigInteger sum;
    // Long multiplication from the highest piece down: before a row is added, the sum is shifted
    // by as many zeros as the piece has characters. Counting characters rather than digits
    // matters, since a piece may begin with zeros.
    for (std::size_t place = 0; place < a.size(); place += 8'000) {
        const auto piece = std::string_view(a).substr(place, 8'000);
        const auto b1 = b.to_string();
        BigInteger row;
        for (std::size_t other = 0; other < b1.size(); other += 8'000) {
            // The last piece may be shorter than 8,000 digits, so the shift is limited to what is
            // left: 100,000 = 12 × 8,000 + 4,000.
            row = number(row.to_string() + std::string(std::min<std::size_t>(8'000, b1.size() - other), '0')) +
                  number(piece) * number(std::string_view(b1).substr(other, 8'000));
        }
        sum = number(sum.to_string() + std::string(piece.size(), '0')) + row;
    }
    EXPECT_EQ(number(a) * b, sum);
}

TEST(BigInteger, FastProductStaysExactForAMillionNines)
{
    // (10^n - 1)^2 = 10^2n - 2 × 10^n + 1, and each of its sums is as large as possible.
    const std::size_t n = 1'000'000;
    const auto nines = number(std::string(n, '9'));
    // With n = 3 the pattern is 999² = 998001: n - 1 nines, an 8, n - 1 zeros and a 1. EXPECT_TRUE
    // keeps a failure from printing two million digits.
    EXPECT_TRUE((nines * nines).to_string() == std::string(n - 1, '9') + "8" + std::string(n - 1, '0') + "1");
}

TEST(BigInteger, HasAShortFormForItsSize)
{
    EXPECT_EQ(number("1000000000").digits(), 10);
    EXPECT_EQ(number("1000000000").trailing_zeros(), 9);
    EXPECT_EQ(BigInteger::ZERO.digits(), 0);
    EXPECT_EQ(BigInteger::ZERO.trailing_zeros(), 1);
    // Values beyond the range of int stop at its limit instead of wrapping.
    EXPECT_EQ(number("-99999999999").to_number(), std::numeric_limits<int>::min());

    struct Case {
        std::string digits;
        const char* shown;
    };
    // Decimals are cut, not rounded. 10^15, the fifth thousandfold, is aa; 404 digits make 134
    // thousandfolds behind two digits, and 129 steps after aa (4 × 26 + 25) lead to ez. One digit
    // more is reported as overflow.
    for (const auto& [digits, shown] : std::initializer_list<Case>{
             {"999", "999"},
             {"-1234", "-1.23K"},
             {"12345", "12.34K"},
             {"123456", "123.45K"},
             {"1234567", "1.23M"},
             {"1" + std::string(15, '0'), "1.00aa"},
             {std::string(404, '9'), "99.99ez"},
             {std::string(405, '9'), "overflow"},
         }) {
        EXPECT_EQ(number(digits).to_currency(), shown);
    }
}

}  // namespace
