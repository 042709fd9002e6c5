#include "engine/storage/Preferences.h"
#include "app/PlayerPrefs.h"
#include "tests/GameTest.h"

#include <sys/wait.h>
#include <csignal>

using namespace engine;

namespace {

class SavedProgress : public GameTest {
protected:
    /// Those of the keys that are still there after a reset.
    std::vector<std::string> left(const std::vector<std::string>& keys, void (PlayerPrefs::*reset)())
    {
        for (const auto& key : keys) prefs.setForKey(key, 1);
        (prefs.*reset)();
        std::vector<std::string> found;
        std::ranges::copy_if(keys, std::back_inserter(found), Preferences::has);
        return found;
    }

    PlayerPrefs& prefs = *PlayerPrefs::getInstance();
};

TEST_F(SavedProgress, SurvivesAKilledProcess)
{
    prefs.setForKey("local.save.dungeon.count", 2);
    const Callback<void()> lastDeeds[] = {
        [this] { prefs.setForKey("local.save.gold", "1234567E+12"); }, [this] { prefs.resetSyncDungeonData(); },
        [this] { prefs.setForKey("local.save.playtime", 1.5f); },      [this] { prefs.setForKey("isShopContract", true); },
        [this] { prefs.setForKey("local.save.stage.count", 3); },
    };
    for (const auto& deed : lastDeeds) {
        Preferences::close();
        const pid_t game = fork();
        if (game == 0) {
            deed();
            raise(SIGKILL);
        }
        waitpid(game, nullptr, 0);
    }
    EXPECT_EQ(prefs.getForKey("local.save.playtime", 0.f), 1.5f);
    EXPECT_TRUE(prefs.getForKey("isShopContract", false));
    EXPECT_EQ(prefs.getForKey("local.save.gold", "0"), "1234567E+12");
    EXPECT_EQ(prefs.getForKey("local.save.stage.count", 0), 3);
    EXPECT_EQ(prefs.getForKey("local.save.dungeon.count", -1), -1);
}

TEST_F(SavedProgress, CountsCoinsTheSameAsTextAndAsNumber)
{
    constexpr std::string_view key = "local.save.kcoin";
    EXPECT_EQ(prefs.getForKey(key, 7), 7);
    prefs.setForKey(key, "1200000E+1");
    EXPECT_EQ(prefs.getForKey(key, 0), 12'000'000);
    prefs.setForKey(key, 450);
    EXPECT_EQ(prefs.getForKey(key, "0"), "450E+0");
    Preferences::setInt(key, 31);  // as an older version stored it
    EXPECT_EQ(prefs.getForKey(key, 0), 31);
}

TEST_F(SavedProgress, KeepsOnlyFourKindsOfValues)
{
    for (const Value& value : {Value(3), Value(1.5f), Value(true), Value("text")}) {
        prefs.setValueForKey("key", value);
        EXPECT_EQ(prefs.getValueForKey("key", value), value);
    }
    prefs.setValueForKey("key", 2.5);
    EXPECT_EQ(prefs.getForKey("key", ""), "text");
    EXPECT_EQ(prefs.getValueForKey("key", 7.5), Value(7.5));
}

TEST_F(SavedProgress, IsForgottenByTheKindOfPlayThatWasReported)
{
    using testing::ElementsAre;
    const std::vector<std::string> keys = {"local.save.kill.boss.mob", "local.save.dungeon.play.id", "local.save.playtime",
                                           "local.save.ruby"};
    EXPECT_THAT(left(keys, &PlayerPrefs::resetSyncStageData), ElementsAre(keys[1]));
    EXPECT_THAT(left(keys, &PlayerPrefs::resetSyncDungeonData), ElementsAre(keys[0], keys[3]));
    EXPECT_THAT(left(keys, &PlayerPrefs::resetSyncResourceData), ElementsAre(keys[0], keys[1], keys[2]));
}

TEST_F(SavedProgress, OfAnotherAccountIsDeletedEvenWithoutTablesButTheDevicesOptionsStay)
{
    const std::vector<std::string> device = {"game.speck", "language.selected", "is.soundeffect", "local.save.dungeon.play.cost"};
    EXPECT_EQ(left(device, &PlayerPrefs::resetAllData), device);
    EXPECT_THAT(
        left({"local.save.keyId", "isTermsAgreed", "local.save.gold", "local.save.dungeon.count", "save.dungeon.rank_2_17",
              "save.mode.daily.support.5", "equip.formation.worldboss.3", "Key::SaveWorldBossSupport.3", "SaveEquipFormationBattleLeauge_2",
              "save.client.goaltype.count.12", "local.save.carried.wood", "local.save.stage.report"},
             &PlayerPrefs::resetAllData),
        testing::IsEmpty());
}

}  // namespace
