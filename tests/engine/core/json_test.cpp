/*
 * Checks reading JSON with fallbacks, the limits of the parser, copies of values, and the log. The
 * getters never fail: a wrong type, a missing name or a number out of range gives the fallback.
 */
#include "engine/core/Json.h"

#include "engine/core/Log.h"

using namespace engine;

TEST(Json, GivesTheFallbackIfAValueIsMissingOrOfAnotherType)
{
    // The text begins with a byte order mark, which the parser must skip. The zero character
    // inside "text" ends it early, so "12" is left.
    const auto answer = json::parse(
        "\xEF\xBB\xBF"
        R"({"big":5000000000,"real":-2.9,"text":"12\u00003","none":null,"list":[1,2]})");
    EXPECT_EQ(json::getInt(answer, "big", -1), -1);
    EXPECT_EQ(json::getInt64(answer, "big"), 5000000000);
    EXPECT_EQ(json::getInt(answer, "real"), -2);
    EXPECT_EQ(json::getInt(answer, "text", -1), -1);
    EXPECT_EQ(json::getText(answer, "text"), "12");
    EXPECT_EQ(json::getText(answer, "big", "?"), "?");
    EXPECT_TRUE(json::getBool(answer, "none", true));
    EXPECT_EQ(json::getDouble(json::member(answer, "list"), "real", 4), 4);
    EXPECT_EQ(json::items(json::member(answer, "list")).size(), 2u);
    EXPECT_TRUE(json::items(answer).empty());
}

TEST(Json, ReadsEveryNumberExactly)
{
    const std::pair<const char*, double> cases[] = {
        {"-2.5e-7", -2.5e-7}, {"1E+2", 100},  {"0.30000000000000004", 0.1 + 0.2},
        {"1e-400", 0},        {"0e-330", 0},  {"1844674407370955161551615", 1844674407370955161551615.0},
        {"-12", -12},         {"-0.5", -0.5}, {"18446744073709551615", 18446744073709551615.0}};
    // The fallback 7 is none of the expected numbers, so a text that is refused cannot pass
    // unnoticed.
    for (const auto& [text, number] : cases) EXPECT_EQ(json::getDouble(json::parse(format("{\"n\":%s}", text)), "n", 7), number) << text;
    EXPECT_TRUE(json::parse("-12").IsInt());
    EXPECT_TRUE(json::parse("12.0").IsDouble());
}

TEST(Json, IsNullWhenDamagedOrTooDeep)
{
    const auto nested = [](int levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    // The length 4 is needed because the constructor would otherwise stop at the zero byte and
    // leave a valid "{}". The last text is one level deeper than allowed.
    for (const std::string& text : {std::string(), std::string("{\"a\":1"), std::string("{} {}"), std::string("{}\0x", 4), nested(201)})
        EXPECT_TRUE(json::parse(text).IsNull()) << text;
    EXPECT_TRUE(json::parse(nested(200)).IsArray());
    EXPECT_TRUE(json::parse("[\"" + std::string(300, '[') + "\"]").IsArray());
}

TEST(Json, ACopyOutlivesTheOriginal)
{
    const std::string row = R"({"name":"a name that is long enough to live on the heap","id":9007199254740993,"rate":0.1})";
    // The parsed document is a temporary that is gone after this statement, so the copy must own
    // its texts.
    const json::Document copy = json::copy(json::member(json::parse("{\"row\":" + row + "}"), "row"));
    EXPECT_EQ(json::text(copy), row);
}

TEST(Log, WritesCompleteLinesAndSomeOnlyOnce)
{
    std::vector<std::string> lines;
    log::capture([&](log::Level, const std::string& line) { lines.push_back(line); });
    log::warn("two\nlines %d", 2);
    // The finished line decides what counts as a repeat, not the format, so "b" is still written.
    for (const char* name : {"a", "b", "a"}) log::once("no %s", name);
    log::capture(nullptr);
    EXPECT_THAT(lines, testing::ElementsAre("two lines 2", "no a", "no b"));
}
