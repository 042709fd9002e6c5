#include "app/PlayerPrefs.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "battle/stage/StageModeDB.h"
#include "items/data/RewardList.h"
#include "net/FailedRequests.h"
#include "tests/net/ConnectionTest.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace testing;
using namespace PlayCounters;

namespace {

class Plays : public ConnectionTest {
protected:
    void SetUp() override
    {
        loadTables();
        signIn();
        loadZones();
    }

    void loadZones(int highest = 1)
    {
        player()["HighestZone"] = highest;
        stage.reset();
        ASSERT_EQ(ask(V2Type::UserZone), 0);
        ASSERT_EQ(ask(V2Type::UserLastZone), 0);
    }

    std::optional<int> begin(int zone, int firstWave)
    {
        return ask(V2Type::BeginStage, {{"PlayType", 1}, {"Zone", zone}, {"BeginValue", firstWave}, {"EndValue", 5}});
    }

    std::optional<int> endStage(bool atStart = false)
    {
        heard.clear();
        PlayMode::endPlayStage([this](int code) { heard.push_back(code); }, atStart);
        settle();
        return heard.empty() ? std::nullopt : std::optional(heard.back());
    }

    static std::vector<int> numbers(const std::vector<StageController::Zone*>& zones)
    {
        std::vector<int> list;
        for (const auto* zone : zones) list.push_back(zone->ZoneNum);
        return list;
    }

    StageController& stage = *StageController::getInstance();
    PlayerPrefs& prefs = *PlayerPrefs::getInstance();
};

TEST_F(Plays, ZoneNumbersWrapAroundTheTable)
{
    const struct {
        int number, tableZone, rewardZone;
    } kCases[] = {{1, 1, 1}, {1000, 1000, 1000}, {1005, 5, 1005}, {5000, 1000, 5000}, {5001, 1, 1}, {6000, 1000, 100}};
    for (const auto& [number, tableZone, rewardZone] : kCases) {
        const auto* zone = stage.getStageData(number);
        ASSERT_TRUE(zone && zone->setting && zone->reward) << number;
        EXPECT_EQ(std::pair(zone->Zone, zone->reward->Zone), std::pair(tableZone, rewardZone)) << number;
    }
    const auto hundred = stage.getStageDataList(2000);
    ASSERT_EQ(hundred.size(), 100u);
    EXPECT_EQ(std::pair(hundred.front()->Zone, hundred.front()->reward->Zone), std::pair(901, 1901));
}

TEST_F(Plays, ThePlayerContinuesInAnEarlierZoneOnlyIfItIsOffered)
{
    for (const auto& [last, resumed] : {std::pair(137, 137), {138, 157}, {57, 157}}) {
        player()["LastZone"] = last;
        loadZones(157);
        EXPECT_EQ(stage.getPlayZoneNum(), resumed) << last;
    }
    EXPECT_THAT(numbers(stage.getMoveStageDataList()), ElementsAre(157, 137, 117, 97, 77));
    EXPECT_NE(ask(V2Type::CheckMoveZone, {{"ZoneNumber", 158}}), 0);
    EXPECT_EQ(begin(158, 1), 1001);
}

TEST_F(Plays, OnlyADefeatedBossOpensTheNextZoneAndItsRewardIsPaidOnce)
{
    const ValueMap claim = {{"ZoneId", 1}, {"IsAdvertise", 0}};
    ASSERT_EQ(begin(1, 1), 0);
    for (int wave = 0; wave < stage.getStageCount(); ++wave) stage.setClearCount();
    ASSERT_EQ(endStage(), 0);
    EXPECT_EQ(server::highestZone(player()), 1);
    EXPECT_EQ(ask(V2Type::GetRewardZoneClear, claim), server::NotFinished);
    loadZones();
    EXPECT_EQ(stage.getPlayStageData()->MaxStage, stage.getStageCount());

    ASSERT_EQ(begin(1, StageController::kBossWave), 0);
    ASSERT_EQ(ask(V2Type::EndStage, {{"PlayValue", 5}, {"Clear", 1}}), 0);
    EXPECT_EQ(server::highestZone(player()), 2);
    ASSERT_EQ(ask(V2Type::ErlUserInitData), 0);
    EXPECT_THAT(stage.getEnabledCollectStageRewardMap(), ElementsAre(Key(1)));

    for (const bool isFirst : {true, false}) {
        stage.rewardStageClear(1, 0, [&](const ServerAnswer& answer) {
            heard = {answer};
            EXPECT_EQ(answer.rewards.get().empty(), !isFirst);
        });
        settle();
        EXPECT_EQ(heard, Codes{isFirst ? 0 : server::AlreadyUsed});
    }
}

TEST_F(Plays, TheServerAllowsOnlyTheOfferedMovesAndTheHighestZonesBoss)
{
    player()["HighestZone"] = 157;
    const std::pair<int, int> moves[] = {{157, 0}, {77, 0}, {57, server::NoMatch}, {156, server::NoMatch}, {177, server::NotFinished}};
    for (const auto& [zone, code] : moves) EXPECT_EQ(ask(V2Type::CheckMoveZone, {{"ZoneNumber", zone}}), code) << zone;
    EXPECT_EQ(begin(137, 1), 0);
    EXPECT_EQ(begin(137, StageController::kBossWave), 1001);
}

TEST_F(Plays, AnEndWithALostAnswerIsPaidOnceAndLaterEarningsWait)
{
    for (const server::Fault& fault : {server::Fault{.path = "User/End", .status = 0}, server::Fault{.path = "User/End", .cut = true}}) {
        const auto earned = [this] {
            return std::tuple(storedAmount(server::Wood), storedAmount(server::KCoin), storedAmount(server::DungeonKey));
        };
        const auto [wood, coins, keys] = earned();
        ASSERT_EQ(begin(1, 1), 0);
        prefs.setForKey(kWood, "70");
        prefs.setForKey(kKCoin, "40");
        prefs.setForKey(kKeys, 3);
        server().fail(fault);
        EXPECT_EQ(endStage(), std::nullopt);
        prefs.setForKey(kWood, "5");

        FailedRequests::getInstance()->reset();  // the game is killed and restarted
        EXPECT_EQ(endStage(true), 0);
        EXPECT_EQ(earned(), std::tuple(wood + 70, coins + 40, keys + 3));
        EXPECT_EQ(prefs.getForKey(kWood, 0), 5);

        const auto sent = wiretap.requests().size();
        EXPECT_EQ(endStage(true), 0);
        EXPECT_EQ(wiretap.requests().size(), sent) << "no play is open any more";
    }
}

TEST_F(Plays, DungeonsHaveTheirOwnRulesForReports)
{
    const struct {
        V2Type type;
        int clear;
        const char* body;
    } kCases[] = {
        {V2Type::EndDungeonBoss, 0, R"({"StageCount":0,"PlayTime":456,"NormalMob":100,"EliteMob":0,"BossMob":5,"Gold":"0"})"},
        {V2Type::EndDungeonBoss, 2, R"({"StageCount":1,"PlayTime":456,"NormalMob":100,"EliteMob":0,"BossMob":5,"Gold":"0"})"},
        {V2Type::EndDungeonDaily, 1, R"({"StageCount":5,"PlayTime":123,"NormalMob":100,"EliteMob":0,"BossMob":5,"Gold":"0"})"},
        {V2Type::EndDungeonDaily, 2, R"({"StageCount":0,"PlayTime":123,"NormalMob":0,"EliteMob":0,"BossMob":0,"Gold":"0"})"},
        {V2Type::EndDungeonTower, 2, R"({"StageCount":0,"PlayTime":456,"NormalMob":100,"EliteMob":0,"BossMob":5,"Gold":"0"})"},
    };
    for (const auto& [type, clear, body] : kCases) {
        prefs.setForKey(kDungeonPlayId, 9);
        prefs.setForKey(kDungeonCount, 1);
        prefs.setForKey(kDungeonKills.normal, 20);
        prefs.setForKey(kDungeonKills.boss, 1);
        prefs.setForKey(kPlayTime, 12.34f);
        wiretap.answerNextWith(envelope(0, R"("ResponseObject":{"PlayResult":0})"));
        EXPECT_EQ(ask(type, {{"Clear", clear}, {"PlayValue", 5}, {"PlayTime", 456}}), 0);
        EXPECT_THAT(wiretap.requests().back().target(), HasSubstr(format("/9/%d/5?", clear)));
        EXPECT_EQ(wiretap.requests().back().body, body);
        EXPECT_EQ(prefs.getForKey(kDungeonPlayId, 0), 0);
    }
    EXPECT_EQ(ask(V2Type::EndDungeonBoss, {{"Clear", 1}}), -1) << "nothing is sent without its value";

    wiretap.answerNextWith(envelope(0, R"("ResponseObject":{})"));
    EXPECT_EQ(ask(V2Type::BeginDungeonBoss), 9001) << "the run has no id";
}

}  // namespace
