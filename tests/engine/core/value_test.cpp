/*
 * Checks the basic value types: exact and loose reading, typed pointers, number limits, affine
 * maps and random numbers. Many expected numbers sit right on a rounding or overflow edge, so
 * rounder ones would test less.
 */
#include "engine/core/Value.h"

#include "engine/core/Geometry.h"
#include "engine/core/Numbers.h"
#include "engine/core/Payload.h"
#include "engine/core/Random.h"

#include <climits>

using namespace engine;

TEST(Value, IsReadExactlyOnlyWithItsOwnTypeAndLooselyWithAny)
{
    EXPECT_TRUE(Value("text").isText());
    EXPECT_EQ(Value("5").getInt(-1), -1);
    EXPECT_EQ(Value(5).getFloat(-1), -1);
    EXPECT_NE(Value(5), Value(5u));

    // Numbers above the range of int stop at INT_MAX and fractions are cut towards zero. Text is
    // read as far as it looks like an int, so "12E+10" gives 12.
    const struct {
        Value value;
        int number;
        bool flag;
        std::string text;
    } cases[] = {
        {-2.9, -2, true, "-2.9"},     {1e12, INT_MAX, true, "1000000000000"},
        {0.1f, 0, true, "0.1"},       {4000000000u, INT_MAX, true, "4000000000"},
        {true, 1, true, "true"},      {"12E+10", 12, true, "12E+10"},
        {"false", 0, false, "false"}, {"0", 0, false, "0"},
        {Value(), 0, false, ""},      {ValueList{1}, 0, false, ""},
    };
    for (const auto& [value, number, flag, text] : cases) {
        EXPECT_EQ(value.asInt(), number) << text;
        EXPECT_EQ(value.asBool(), flag) << text;
        EXPECT_EQ(value.asText(), text);
    }
}

TEST(Value, IsCopiedDeeplyEvenFromAPartOfItself)
{
    Value outer = ValueMap{{"inner", ValueMap{{"gold", 7}}}};
    const Value copy = outer;
    // The source is a part of the target, so the old content must live until the new one is
    // copied.
    outer = outer.getMap().at("inner");
    EXPECT_EQ(outer, Value(ValueMap{{"gold", 7}}));
    (*outer.map())["gold"] = 8;
    EXPECT_EQ(copy.getMap().at("inner").getMap().at("gold"), Value(7));
}

TEST(Payload, GivesAPointerOnlyWithItsType)
{
    ValueMap map;
    EXPECT_EQ(Payload(&map).as<ValueMap>(), &map);
    EXPECT_EQ(Payload(&map).as<ValueList>(), nullptr);
    EXPECT_EQ(Payload(7).as<ValueMap>(), nullptr);
    EXPECT_FALSE(Payload(0));
    EXPECT_TRUE(Payload(""));
}

TEST(Numbers, AreLimitedToTheSmallerType)
{
    // This float is INT_MAX + 1. INT_MAX itself rounds up to it as a float, so a plain comparison
    // would let it through.
    EXPECT_EQ(clampTo<int>(2147483648.f), INT_MAX);
    EXPECT_EQ(clampTo<int>(-1e300), INT_MIN);
    EXPECT_EQ(clampTo<int>(NAN), 0);
    EXPECT_EQ(clampTo<std::int64_t>(9223372036854775808.0), INT64_MAX);
    EXPECT_EQ(clampTo<unsigned>(-1), 0u);
    EXPECT_EQ(code4("idle"), 0x69646C65);
}

TEST(Affine, IsUndoneByItsInverseUnlessAScaleIsZero)
{
    // The rightmost map comes first: (1, 1) is scaled to (2, 3), turned to (-3, 2) and moved to
    // (27, -2).
    const Affine map = Affine::translation({30, -4}) * Affine::rotation(float(radians(90))) * Affine::scaling(2, 3);
    EXPECT_LT(map(Vec2{1, 1}).distance({27, -2}), 1e-4);
    EXPECT_LT((*map.inverse())(Vec2{27, -2}).distance({1, 1}), 1e-4);
    EXPECT_FALSE(Affine::scaling(0, 1).inverse());
}

TEST(Random, GivesTheSameGameForASeedWithEveryLibrary)
{
    // With the seed 5489, the generator's first numbers are 3499211612, 581869302 and 3890346734.
    Random random(5489);
    EXPECT_EQ(random.integer(0, INT_MAX), 3499211612 / 2);
    // 581869302 / 2^32 is 0.135. Times 100 that gives 13, plus the lower limit 1. A remainder
    // would give 3 instead.
    EXPECT_EQ(random.integer(1, 100), 14);
    EXPECT_EQ(random.fraction(), float(3890346734u >> 8) / (1 << 24));
}

TEST(Random, IncludesBothLimitsForIntegersButNotTheUpperOneForReals)
{
    Random random(1);
    std::set<int> seen;
    for (int i = 0; i < 200; ++i) {
        seen.insert(random.integer(-1, 2));
        // Floats of this size are 2 apart, so a number drawn from the upper half could round up to
        // the excluded limit.
        EXPECT_EQ(random.real(16777216, 16777218), 16777216);
    }
    EXPECT_EQ(seen, (std::set{-1, 0, 1, 2}));
    EXPECT_EQ(random.integer(5, 4), 5);
    std::vector<int> none;
    EXPECT_EQ(random.pick(none), nullptr);
}
