/*
 * Calls the steps of a play and the requests behind them directly, without walking through
 * screens, and compares what the device shows with what the server has stored. run() turns a step
 * with a callback into a returned code, so a test reads as a sequence of steps and expected codes.
 * Some tests write into the player's stored data between two steps, for instance to move tickets
 * to the day before. The order within a test matters, since keys, tickets and rubies carry over
 * from one step to the next.
 */
#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "battle/stage/PlayCounters.h"
#include "data/FindData.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon_screens/RankStrip.h"
#include "server/Content.h"
#include "tests/net/ConnectionTest.h"

using namespace engine;
using Treasure = ModeDataManager::Treasure;

namespace {

constexpr int kKey = ItemCategory::DungeonKey, kRuby = ItemCategory::Ruby;
constexpr int kRubyMine = 24000301, kChaosPit = 28000401;
constexpr ModeType kBoss = ModeType::BossDungeon, kRelic = ModeType::RelicDungeon;

/// A new player, with 10 keys and 300 rubies.
class DungeonPlays : public ConnectionTest {
protected:
    // The player's data are asked for last, once there is a session. A failed assertion here makes
    // GoogleTest skip the body of the test.
    void SetUp() override
    {
        loadTables();
        signIn();
        TimeManager::getInstance()->syncTimeGMT();
        ASSERT_EQ(ask(V2Type::ErlUserInitData), 0);
    }

    /// Returns the code with which a step of a play calls back.
    template <class Step, class... A>
    int run(Step step, A... arguments)
    {
        // The step must call back exactly once within the wait. -999 stands for silence and can't
        // be mistaken for one of the expected codes.
        heard.clear();
        step(arguments..., [this](int code) { heard.push_back(code); });
        playUntil([this] { return !heard.empty(); }, 2);
        EXPECT_EQ(heard.size(), 1u);
        return heard.empty() ? -999 : heard.front();
    }

    const Treasure* buyTicket(const Treasure* level)
    {
        // Tells silence from an answer of null: the first fails the check, the second means that
        // no ticket could be had. A level as the answer doesn't prove a purchase, as it also comes
        // back when the rubies don't suffice.
        std::optional<const Treasure*> bought;
        PlayMode::buyTicketTreasure(level, [&](const Treasure* answer) { bought = answer; });
        EXPECT_TRUE(playUntil([&] { return bought.has_value(); }, 2));
        return bought.value_or(nullptr);
    }

    const Treasure* pickRubyMine()
    {
        EXPECT_EQ(ask(V2Type::DungeonTreasureSelectGroup), 0);
        EXPECT_EQ(ask(V2Type::DungeonTreasureSelect, {{"DungeonCode", kRubyMine}}), 0);
        return modes.getSelectedTreasure();
    }

    server::Json post(const std::string& path, const std::string& body = {})
    {
        const char* mark = path.find('?') == std::string::npos ? "?" : "&";
        return server::Json::parse(server().answer({"POST", format("/%s%suserKey=%s", path, mark, session().getSession()), body}).body);
    }

    /// The amount gained from a won treasure run when the game sends this report.
    double earn(int dungeon, int category, const char* report)
    {
        runStaffCommands(format("pick_treasure,%d", dungeon));
        const auto player = session().getPID();
        const auto begun = post(format("api/Play/User/Begin/%d/2/%d/?beginValue=1", player, dungeon));
        // Read after the begin, so that the difference holds just what the end of the run pays.
        // The id from the answer to the begin ties the two requests together.
        const double before = server::owned(this->player(), category);
        const auto ended = post(format("api/Play/User/End/%d/%d/1/1", player, begun.get("ResponseObject").numberAt("Id")), report);
        EXPECT_EQ(ended.get("ResultCode").number(-1), 0) << ended.text();
        return server::owned(this->player(), category) - before;
    }

    void expectOwned(int category, int amount)
    {
        EXPECT_EQ(shownAmount(category), amount);
        EXPECT_EQ(storedAmount(category), amount);
    }

    ModeDataManager& modes = *ModeDataManager::getInstance();
    PlayerPrefs& prefs = *PlayerPrefs::getInstance();
};

TEST_F(DungeonPlays, OnlyAWinCostsKeys)
{
    const auto* level = modes.getBossDungeonData(2, 1, 1);
    modes.setSelectedFight(kRelic, level);
    // The five runs are paid at once when they begin, 10 - 5 = 5, and the lost end gives all five
    // keys back.
    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 5, 5), 0);
    expectOwned(kKey, 5);
    ASSERT_EQ(run(PlayMode::endPlayDungeon, kRelic, 0, 12.f), 0);
    expectOwned(kKey, 10);

    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 5, 5), 0);
    ASSERT_EQ(run(PlayMode::exitPlayDungeon, kRelic), 0);
    EXPECT_EQ(run(PlayMode::exitPlayDungeon, kRelic), server::NoMatch) << "they are given back only once";
    expectOwned(kKey, 10);
    EXPECT_EQ(level->ClearCount, 0);

    prefs.setForKey(PlayCounters::kDungeonKills.boss, 50);  // from a fight that was interrupted by the end of the game
    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 5, 5), 0);
    ASSERT_EQ(run(PlayMode::endPlayDungeon, kRelic, 1, 12.f), 0);
    EXPECT_EQ(server::goalCount(player(), server::BossKills), 0);
    expectOwned(kKey, 5);
    // One win of five runs is a single clear here, but counts as 5 for the goal below.
    EXPECT_EQ(level->ClearCount, 1);
    EXPECT_GE(server::owned(player(), ItemCategory::RelicStone, 30420101), 50);
    EXPECT_EQ(server::goalCount(player(), server::BossDungeons), 5);
    EXPECT_THAT(wiretap.requests().back().body, testing::HasSubstr(R"("StageCount":5,)"))
        << "the missions on the device count the runs too";
}

TEST_F(DungeonPlays, RefusedPlaysCostNothingAndCallBack)
{
    EXPECT_EQ(run(PlayMode::beginPlayDungeon, kBoss, 1, 1), -1) << "nothing is chosen";
    modes.setSelectedFight(kBoss, modes.getBossDungeonData(1, 1, 2));
    EXPECT_EQ(run(PlayMode::beginPlayDungeon, kBoss, 11, 11), -1) << "not enough keys";
    EXPECT_EQ(run(PlayMode::beginPlayDungeon, kBoss, 1, 1), server::NotFinished) << "the first rank hasn't been cleared";
    EXPECT_EQ(run(PlayMode::instanceDungeon, kBoss, 1, 1), server::NotFinished);
    modes.setSelectedFight(kBoss, modes.getBossDungeonData(1, 1, 1));
    // The 10 keys would suffice for 5, so the refusal can't come from the price.
    EXPECT_EQ(run(PlayMode::beginPlayDungeon, kBoss, 5, 5), server::NoInput) << "only relic runs can be played five at once";
    EXPECT_EQ(run(PlayMode::instanceDungeon, kBoss, 1, 1), server::NotFinished) << "it begins, but its end is refused";
    expectOwned(kKey, 10);
    EXPECT_EQ(run(PlayMode::exitPlayDungeon, ModeType::BattleLeague), -1);

    modes.setSelectedTreasure(modes.getTreasureDungeonData(kRubyMine, 1));
    EXPECT_EQ(run(PlayMode::instanceTreasure), server::NoMatch) << "no card was picked";
    expectOwned(kRuby, 300);
}

TEST_F(DungeonPlays, ARunWithoutAnEndGetsItsKeysBackOnce)
{
    modes.setSelectedFight(kRelic, modes.getBossDungeonData(2, 1, 1));
    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 5, 5), 0);
    // The unfinished first run returns its 5 keys before the new one takes 1: 5 + 5 - 1 = 9.
    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 1, 1), 0);
    EXPECT_EQ(storedAmount(kKey), 9) << "given back when the next run begins";

    // The first login returns the key of the open run, 9 + 1 = 10. The second must find nothing
    // left to return, or there would be 11.
    for (int login = 0; login < 2; ++login) ASSERT_EQ(ask(V2Type::UserLogin), 0);
    EXPECT_EQ(run(PlayMode::endPlayDungeon, kRelic, 1, 12.f), server::NoMatch) << "it can't be won afterwards";
    EXPECT_EQ(storedAmount(kKey), 10);

    ASSERT_EQ(run(PlayMode::beginPlayDungeon, kRelic, 1, 1), 0);
    ASSERT_EQ(run(PlayMode::endPlayDungeon, kRelic, 1, 12.f), 0);
    ASSERT_EQ(ask(V2Type::UserLogin), 0);
    EXPECT_EQ(storedAmount(kKey), 9) << "a win isn't refunded";
}

TEST_F(DungeonPlays, OnlyBossesDefeatedWithinFiveSecondsCanBeClearedInstantly)
{
    modes.setSelectedFight(kBoss, modes.getBossDungeonData(1, 1, 1));
    // Times are compared in tenths: 5.2 stays above the limit of 5, while 5.04 counts as 5.0 and
    // passes.
    for (const auto& [seconds, code] : {std::pair{5.2f, int(server::NotFinished)}, {5.04f, 0}}) {
        prefs.setForKey(PlayCounters::kPlayTime, seconds);
        ASSERT_EQ(run(PlayMode::beginPlayDungeon, kBoss, 1, 1), 0);
        ASSERT_EQ(run(PlayMode::endPlayDungeon, kBoss, 1, seconds), 0);
        prefs.setForKey(PlayCounters::kPlayTime, 0.5f);
        EXPECT_EQ(run(PlayMode::instanceDungeon, kBoss, 1, 1), code);
    }
    EXPECT_EQ(modes.getSelectedBoss(kBoss)->BestTime, 5) << "in tenths, like the server; the stage's time isn't a record";
    EXPECT_EQ(modes.getSelectedBoss(kBoss)->ClearCount, 2);
    EXPECT_EQ(server::goalCount(player(), server::BossKills), 1);
    // The stored amount is its own expectation, so what is checked is that the device shows the
    // same, whatever the runs have paid.
    expectOwned(ItemCategory::LevelStone, storedAmount(ItemCategory::LevelStone));
}

TEST_F(DungeonPlays, DailyTicketsAreSpentOnWinsAndRefilledEveryDay)
{
    ASSERT_EQ(command(10012, R"({"Cmds":[{"Cmd":10086}]})"), 0);
    // Tickets belong to the mode and not to a dungeon: the runs below are played in kChaosPit, yet
    // their effect is read through this level. The pointer is kept across syncs, which have to
    // update the level in place.
    const auto* fire = modes.getDailyDungeonData(28000101, 1);
    EXPECT_FALSE(fire->isOpen) << "it is Wednesday";
    EXPECT_TRUE(modes.getDailyDungeonData(28000301, 1)->isOpen);
    modes.setSelectedFight(ModeType::DailyDungeon, fire);
    EXPECT_EQ(run(PlayMode::beginPlayDaily, 1, 1), server::NoMatch);

    modes.setSelectedFight(ModeType::DailyDungeon, modes.getDailyDungeonData(kChaosPit, 1));
    for (const auto& [clear, left] : {std::pair{0, 3}, {1, 2}, {1, 1}, {1, 0}}) {
        ASSERT_EQ(run(PlayMode::beginPlayDaily, 1, 1), 0);
        ASSERT_EQ(run(PlayMode::endPlayDaily, clear, 9.f), 0);
        EXPECT_EQ(fire->EnterTicket, left);
    }
    EXPECT_EQ(fire->LastRank, 1);
    EXPECT_EQ(run(PlayMode::beginPlayDaily, 1, 1), server::NotEnough);
    EXPECT_EQ(run(PlayMode::endPlayDaily, 1, 9.f), server::NoMatch) << "the end is sent even without a ticket";
    EXPECT_EQ(fire->EnterTicket, 0);

    for (const auto& [left, next] : {std::pair{0, 3}, {5, 5}}) {  // extra tickets are kept
        player()["Tickets"][4] = {{"Filled", server().now() - server::kDay}, {"Left", left}};
        ASSERT_EQ(ask(V2Type::SyncDailyDungeon), 0);
        EXPECT_EQ(fire->EnterTicket, next);
    }
}

TEST_F(DungeonPlays, ARunOverMidnightSpendsATicketOfTheDayOnWhichItBegan)
{
    // Lets midnight fall into a run without touching the clock. After the begin, the filling of
    // the tickets and the start of the run both move back by a day, so the end meets a new day.
    const auto playOver = [this](int type, int left, const std::function<void()>& begin, const std::function<void()>& end) {
        player()["Tickets"][type] = {{"Filled", server().now()}, {"Left", left}};
        begin();
        player()["Tickets"][type]["Filled"] = player()["Plays"][type]["Begun"] = server().now() - server::kDay;
        end();
    };
    ASSERT_EQ(command(10012, R"({"Cmds":[{"Cmd":10086}]})"), 0);
    const auto* daily = modes.getDailyDungeonData(kChaosPit, 1);
    modes.setSelectedFight(ModeType::DailyDungeon, daily);
    // With 1 ticket, the run takes it from the old day, 1 - 1 = 0, and the refill gives 3; taken
    // after the refill, it would leave 2. With 5, the result is 5 - 1 = 4, which the refill leaves
    // alone.
    for (const auto& [left, next] : {std::pair{1, 3}, {5, 4}}) {
        playOver(
            4, left, [this] { ASSERT_EQ(run(PlayMode::beginPlayDaily, 1, 1), 0); },
            [this] { ASSERT_EQ(run(PlayMode::endPlayDaily, 1, 9.f), 0); });
        EXPECT_EQ(daily->EnterTicket, next);

        const Treasure* treasure = pickRubyMine();
        playOver(
            2, left, [this] { ASSERT_EQ(run(PlayMode::beginPlayTreasure), 0); },
            [this] { ASSERT_EQ(run(PlayMode::endPlayTreasure, 1, 9.f), 0); });
        EXPECT_EQ(treasure->EnterTicket, next);
        for (const int type : {2, 4}) EXPECT_EQ(player().get("Tickets").get(type).numberAt("Left"), next);
    }

    player()["Tickets"][4]["Left"] = 3;
    ASSERT_EQ(run(PlayMode::beginPlayDaily, 1, 1), 0);
    // Without its start time the run can't be assigned to a day, and the ticket has to come from
    // the current ones, 3 - 1 = 2.
    player()["Plays"][4].erase("Begun");
    ASSERT_EQ(run(PlayMode::endPlayDaily, 1, 9.f), 0);
    EXPECT_EQ(daily->EnterTicket, 2) << "for a run begun by an older version of the server";
}

TEST_F(DungeonPlays, ADailyDungeonGivesStonesOfItsElement)
{
    ASSERT_EQ(command(10012, R"({"Cmds":[{"Cmd":10086}]})"), 0);
    modes.setSelectedFight(ModeType::DailyDungeon, modes.getDailyDungeonData(28000301, 1));
    for (int fight = 0; fight < 20; ++fight) {
        player()["Tickets"][4] = {{"Filled", server().now()}, {"Left", 5}};
        ASSERT_EQ(run(PlayMode::beginPlayDaily, 1, 1), 0);
        ASSERT_EQ(run(PlayMode::endPlayDaily, 1, 9.f), 0);
    }
    int kinds = 0;
    for (const server::Json& hero : server::contentRows("tb_hero")) {
        if (server::owned(player(), server::HeroStone, hero.numberAt("Id")) == 0) continue;
        ++kinds;
        EXPECT_EQ(hero.numberAt("ELType"), server::contentRow("tb_dungeon_daily_info", "Id", 28000301).numberAt("ELType"));
    }
    // Several kinds are needed for the check above to mean anything. With no stones at all, the
    // loop would pass without comparing a single hero.
    EXPECT_GT(kinds, 2);
}

TEST_F(DungeonPlays, OneWaveInTenHasAKey)
{
    int waves = 0, keys = 0;
    for (int run = 0; run < 200; ++run) {
        const server::Json begun = post(format("api/Play/User/Begin/%d/1/1/?beginValue=1", session().getPID()));
        for (const auto& wave : begun.get("ResponseList").items()) {
            ++waves;
            keys += int(wave.numberAt("KeyCount"));
        }
    }
    EXPECT_GT(waves, 900);
    // The waves are random, hence the wide margin: 1000 waves should bring 100 keys, give or take
    // 40. That is about four standard deviations, so chance alone rarely breaks it.
    EXPECT_NEAR(keys, waves / 10, waves / 25);
}

TEST_F(DungeonPlays, ATreasureRunPaysWithinReasonAndWithItsBuff)
{
    const double rubies = earn(kRubyMine, kRuby, R"({"Key":100000000})");
    EXPECT_GT(rubies, 0);
    EXPECT_LT(rubies, 10'000) << "no matter what the game reports";

    const auto earnGold = [this] { return earn(24000101, server::Gold, R"({"Gold":10000})"); };
    // Measured before the buff is added and with the same report, so that the ratio of the two
    // isolates the buff: 10,000 would become 12,000.
    const double usual = earnGold();
    EXPECT_GE(usual, 10'000);
    runStaffCommands("add_buff,3,1,60");
    EXPECT_NEAR(earnGold() / usual, 1.2, 0.01);
}

TEST_F(DungeonPlays, AnAdDoublesAZonesReward)
{
    const auto& rewards = server::contentRows("tb_zone_reward_static_new_last");
    const auto paid = std::ranges::find_if(
        rewards, [](const auto& row) { return row.numberAt("AdReward") != 0 && row.numberAt("ItemCategory") == kRuby; });
    ASSERT_NE(paid, rewards.end());
    const auto zone = paid->numberAt("Zone");
    player()["HighestZone"] = zone + 1;
    for (const int withAd : {0, 1}) {
        // Opened anew in each round, so that the same zone can be claimed twice. A quantity of 50
        // would pay 50 without the ad and 100 with it.
        player()["OpenZoneRewards"].add(zone);
        const int before = storedAmount(kRuby);
        post(format("api/User/Zones/Reward/%d/%d/%d", session().getPID(), zone, withAd));
        EXPECT_EQ(storedAmount(kRuby) - before, paid->get("Quantity").number() * (1 + withAd));
    }
}

TEST_F(DungeonPlays, AnInstantTreasureRunDoesNotAffectTheStagesEarnings)
{
    ASSERT_EQ(ask(V2Type::UserTreasureList), 0);
    const Treasure* level = pickRubyMine();
    ASSERT_TRUE(level);
    EXPECT_EQ(ask(V2Type::DungeonTreasureSelect, {{"DungeonCode", 24000101}}), 5) << "the pick can't be changed";

    // The stage's own count of keys. An instant run that cleared or reused it would lose what the
    // stage has yet to report.
    prefs.setForKey(PlayCounters::kKeys, 7);
    ASSERT_EQ(run(PlayMode::instanceTreasure), 0);
    EXPECT_EQ(prefs.getForKey(PlayCounters::kKeys, 0), 7);
    expectOwned(kRuby, 300 - 5 + 40);
    EXPECT_EQ(level->EnterTicket, 2);
    EXPECT_EQ(level->Exp, 10);

    ASSERT_EQ(ask(V2Type::UserTreasureList), 0);
    EXPECT_EQ(level->EnterTicket, 2);
    EXPECT_FALSE(modes.getSelectedTreasureDungeon()) << "the deal is over";
}

TEST_F(DungeonPlays, TheChosenDifficultySurvivesASync)
{
    pickRubyMine();
    // No request follows this choice, so the list that comes from the server next must not set the
    // difficulty back.
    modes.setSelectedTreasure(modes.getTreasureDungeonData(kRubyMine, 2));
    ASSERT_EQ(ask(V2Type::UserTreasureList), 0);
    EXPECT_EQ(modes.getSelectedTreasure()->Difficulty, 2);

    DB::DataHelper::getInstance()->clearDataBase();
    EXPECT_FALSE(modes.getSelectedTreasure());
}

TEST_F(DungeonPlays, ExtraTicketsGetMoreExpensiveAndAreLimited)
{
    ASSERT_EQ(ask(V2Type::UserTreasureList), 0);
    const Treasure* level = modes.getTreasureDungeonData(kRubyMine, 1);
    wiretap.answerNextWith(envelope(server::NotEnough));
    EXPECT_FALSE(buyTicket(level));
    expectOwned(kRuby, 300);

    // The price rises by 20 each time: 300 - 60 = 240, 240 - 80 = 160, 160 - 100 = 60. With the 3
    // tickets at the start, that makes the 6 below.
    for (const int left : {240, 160, 60}) {
        EXPECT_TRUE(buyTicket(level));
        expectOwned(kRuby, left);
    }
    EXPECT_EQ(buyTicket(level), level) << "too expensive";
    EXPECT_EQ(level->EnterTicket, 6);

    const ValueMap ticket{{"PlayType", 2}};
    EXPECT_EQ(ask(V2Type::DungeonTreasureBuyExtraAD, ticket), server::NotFinished);
    // An ad must be on record before it pays for a ticket, and it pays once: NotFinished before,
    // then 0, then AlreadyUsed.
    ASSERT_EQ(ask(V2Type::SetAdvertiseRecord, {{"RewardType", 6}, {"AdPlatform", 3}}), 0);
    EXPECT_EQ(ask(V2Type::DungeonTreasureBuyExtraAD, ticket), 0);
    EXPECT_EQ(ask(V2Type::DungeonTreasureBuyExtraAD, ticket), server::AlreadyUsed);
    // Fills the purse again, so that the fourth purchase with rubies goes through and the one
    // after it meets the limit.
    server::setOwned(player(), kRuby, 0, 300);
    EXPECT_EQ(ask(V2Type::DungeonTreasureBuyExtra, ticket), 0);
    EXPECT_FALSE(buyTicket(level)) << "at the limit";
    EXPECT_EQ(ask(V2Type::DungeonTreasureBuyExtra, ticket), server::OverLimit);
}

TEST_F(DungeonPlays, YesterdaysTicketsAreRecognised)
{
    const auto list = json::parse(R"([{"EnterTime":"2024-03-05T23:59:00","EnterTicket":1}])");
    EXPECT_EQ(FindData::syncData(DB::UnitData::Mode, "RenewSyncUserTreasureList", list), 6);
}

TEST(TreasureLevels, TheRewardOfAPerfectRunDependsOnItsGame)
{
    // The coin rows show a reward that grows faster than the number of targets: 4 pay 4, 12 pay 22
    // and 30 pay 90.
    const struct {
        TreasureDungeonType type;
        int targets, reward;
    } kCases[] = {{TreasureDungeonType::Key, 7, 18}, {TreasureDungeonType::Ruby, 10, 20}, {TreasureDungeonType::Coin, 4, 4},
                  {TreasureDungeonType::Coin, 5, 6}, {TreasureDungeonType::Coin, 12, 22}, {TreasureDungeonType::Coin, 30, 90}};
    for (const auto& [type, targets, reward] : kCases) {
        const Treasure level{.Id = 1, .QuantityLimit = targets, .QuantityOnce = 1000, .DungeonType = int(type)};
        EXPECT_EQ(ModeDataManager::getTreasureDungeonPerfectReward(&level).toInt(), reward) << targets;
    }
}

TEST(TreasureLevels, TheNumberOfTargetsDependsOnThePlayersLevel)
{
    Treasure level{
        .Id = 1, .QuantityLimit = 1000, .QuantityOnce = 1000, .QuantityLimitBuildUp = 0.5f, .QuantityOnceBuildUp = 250, .Level = 2};
    EXPECT_EQ(ModeDataManager::getTreasureDungeonMobCnt(&level), 667);
    // The build-up goes to zero as well, since it would otherwise still add to the quantity at
    // level 2. A level without any quantity must give 0 for both values.
    level.QuantityOnce = level.QuantityOnceBuildUp = 0;
    EXPECT_EQ(ModeDataManager::getTreasureDungeonMobCnt(&level), 0);
    EXPECT_EQ(level.getExpPercent(), 0);
}

TEST(RankStrip, IsFilledUpToTheOpenRank)
{
    // The values fit a strip that runs from the first rank to the last: 3 of 5 is 2/4, or 50, and
    // 2 of 4 is 1/3, rounded up to 34. A lone rank has no distance to fill and must give 0, where
    // the same formula would divide by zero.
    EXPECT_EQ(RankStrip::getPercent(3, 5), 50);
    EXPECT_EQ(RankStrip::getPercent(2, 4), 34);
    EXPECT_EQ(RankStrip::getPercent(1, 1), 0);
}

}  // namespace
