#include "tests/life/Life.h"

#include "server/Staff.h"
#include "tests/scenes/BootTest.h"

#include <gmock/gmock.h>

using ALife = BootTest;

// The long benchmark in bench/life begins in the same way.
TEST_F(ALife, LastsFromTheFirstStartOverANightAwayToTheDeletionOfTheAccount)
{
    life::Life life(server(), 1.0 / 20);
    launch();
    life.begin();
    life.play(20 * 60);
    life.comeBackAfter(20 * 3600);
    life.play(5 * 60);

    EXPECT_GE(life::Person::zone(), 6);
    for (const char* habit : {"mission", "levels", "boss", "wagon", "party", "daily gift", "quests", "draws", "mail"})
        EXPECT_GT(life.getTally(habit).successes, 0) << habit;
    life.deleteAccount();
    EXPECT_THAT(life.getFaults(), testing::IsEmpty());
}

TEST_F(ALife, UsesEveryFeatureWhenAllAreUnlocked)
{
    server().setWelcome({server::savedPlayer("mid").value()});
    life::Life life(server(), 1.0 / 20);
    launch();
    life.begin();
    life.tryEveryHabit();
    life.splurge();

    // These need a new player, a zone's waves, or another day.
    EXPECT_THAT(life.getFruitlessHabits(), testing::IsSubsetOf({"new content", "boss", "daily gift", "league season"}));
    EXPECT_THAT(life.getFaults(), testing::IsEmpty());
}

TEST_F(ALife, AlsoMakesProgressOverASlowConnection)
{
    useSlowLine(1);
    life::Life life(server(), 1.0 / 20, true);
    launch();
    life.begin();
    life.play(15 * 60);
    life.comeBackAfter(20 * 3600);
    life.play(5 * 60);

    EXPECT_GE(life::Person::zone(), 4);
    EXPECT_THAT(life.getFaults(), testing::IsEmpty());
}
