/*
 * Checks how values become bytes in a buffer and how they are read back, also from short or
 * damaged data. A stream works on a buffer it is given and keeps the byte order it had at its
 * creation. The bytes carry no type information, so values must be read with the types and in the
 * order in which they were written. Reading uses up the buffer.
 */
#include "foundation/Stream.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

using namespace Korvo;

// Writes the values from left to right into one buffer and returns its bytes in hex; with 0, debug
// adds no line breaks.
template <class... T>
std::string written(Endian order, const T&... values)
{
    Buffer buffer;
    Stream stream(buffer, order);
    (stream << ... << values);
    return buffer.debug(0);
}

TEST(Stream, WritesInItsByteOrder)
{
    EXPECT_EQ(written(BIG, 1), "00 00 00 01");
    EXPECT_EQ(written(LITTLE, 1), "01 00 00 00");
    EXPECT_EQ(written(BIG, short(-2), true), "ff fe 01");
    EXPECT_EQ(written(BIG, 1.0f), "3f 80 00 00");
    // A text is preceded by its length, which includes the terminating zero: "ab" counts 3 and an
    // empty text 1.
    EXPECT_EQ(written(BIG, "ab", ""), "00 00 00 03 61 62 00 00 00 00 01 00");
    // A string ends at its first zero byte, so the b is not written.
    EXPECT_EQ(written(BIG, std::string("a\0b", 3)), "00 00 00 02 61 00");
}

TEST(Stream, ReadsBackWhatItWrote)
{
    for (const auto order : {LITTLE, BIG}) {
        Buffer buffer;
        Stream stream(buffer, order);
        stream << std::numeric_limits<long>::min() << 2.5 << -1.25L << true << "Anna" << (unsigned char)(200);

        long whole = 0;
        double real = 0;
        long double wide = 0;
        bool yes = false;
        std::string name;
        unsigned char byte = 0;
        stream >> whole >> real >> wide >> yes >> name >> byte;
        EXPECT_EQ(whole, std::numeric_limits<long>::min());
        EXPECT_EQ(real, 2.5);
        EXPECT_EQ(wide, -1.25L);
        EXPECT_TRUE(yes);
        EXPECT_EQ(name, "Anna");
        EXPECT_EQ(byte, 200);
        // An empty buffer proves that each read took as many bytes as its write had added.
        EXPECT_EQ(buffer.size(), 0u);
    }
}

TEST(Stream, SurvivesDamagedTexts)
{
    // The literal is split because a, b and c are hex digits and would otherwise belong to the
    // last \xff. The stated length is 0xFFFFFFFF, yet only three bytes follow, and reading must
    // stop at those.
    Buffer buffer(
        std::string_view("\xff\xff\xff\xff"
                         "abc",
                         7));
    Stream stream(buffer, BIG);
    std::unique_ptr<char[]> text;
    stream >> text;
    EXPECT_STREQ(text.get(), "abc");

    int number = 5;
    // Reading from an empty buffer overwrites the old values with zero and an empty text.
    stream >> number >> text;
    EXPECT_EQ(number, 0);
    EXPECT_STREQ(text.get(), "");
}

TEST(Stream, UsesTheGlobalByteOrderAtItsCreation)
{
    Buffer buffer;
    const Stream before(buffer);
    Stream::setGlobalEndian(LITTLE);
    EXPECT_EQ(before.getLocalEndian(), BIG);
    EXPECT_EQ(Stream(buffer).getLocalEndian(), LITTLE);
    // The setting is static and outlives this test, so it is put back for streams created without
    // an order of their own.
    Stream::setGlobalEndian(BIG);
}

TEST(Buffer, MovesTheRestWhenHalfWasRead)
{
    Buffer buffer("0123456789");
    char read[4];
    buffer.readRaw(read, 4);
    // After 4 of 10 bytes the storage is unchanged; after 8 the read part is removed and only "89"
    // remains.
    EXPECT_EQ(buffer.storage().size(), 10u);
    buffer.readRaw(read, 4);
    EXPECT_EQ(buffer.storage(), "89");
    buffer.eraseNBytes(1000);
    EXPECT_EQ(buffer.size(), 0u);
}

TEST(Buffer, KeepsHeadersInFrontOfItsContent)
{
    Buffer buffer("hello");
    // Closing puts the length in front as eight bytes, but data(), size() and debug() still begin
    // at the content.
    Stream(buffer, BIG).close();
    EXPECT_EQ(std::string_view(buffer.data(), buffer.size()), "hello");
    EXPECT_EQ(buffer.storage(), std::string_view("\0\0\0\0\0\0\0\5hello", 13));
    EXPECT_EQ(buffer.debug(3), "68 65 6c\n6c 6f");
}

}  // namespace
