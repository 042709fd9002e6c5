#include "engine/core/Clock.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/RewardItemSlot.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"
#include "tests/RefusingServer.h"
#include "ui/ScreenComponents.h"

using namespace engine;

namespace {

constexpr int kGold = 24000101, kKey = 24000201, kRuby = 24000301, kCoin = 24000401;
constexpr Vec2 kField{360, 300}, kPad{360, 200};

class Treasure : public RefusingServer {
protected:
    /// Returns when the gate is open.
    void enter(int dungeonId, int difficulty, std::string_view component, int level = 10, int exp = 0)
    {
        startAs("mid", format("\nset_treasure_level,%d,%d,%d; pick_treasure,%d", dungeonId, level, exp, dungeonId));
        const auto* chosen = ModeDataManager::getTreasureDungeonData(dungeonId, difficulty);
        targets = ModeDataManager::getTreasureDungeonMobCnt(chosen);
        perfectReward = ModeDataManager::getTreasureDungeonPerfectReward(chosen);
        ModeDataManager::getInstance()->setSelectedTreasure(chosen);
        PlayMode::endPlayStage([](int) { PlayMode::beginPlayTreasure([](int) { changeScene(Scenes::TreasureDungeon); }); });
        ASSERT_TRUE(reach(Scenes::TreasureDungeon));

        game = findOnField<UITreasureComponentBase>(component);
        ASSERT_TRUE(game);
        play(0.5);
        EXPECT_TRUE(shown("hint"));
        shot(format("treasure_start_%d", dungeonId));
        tap(kField);
        ASSERT_TRUE(playUntil([this] { return game->isRunning(); }, 2));
        EXPECT_FALSE(shown("hint"));
    }

    /// Calls `hand` on every frame until the result opens.
    void playWith(const Callback<bool()>& hand, const std::string& picture)
    {
        for (int frame = 0, hits = 0; frame < 90 * 60 && !shown("PopupTreasureResult"); ++frame) {
            frames();
            if (!game->isRunning() || !hand() || ++hits != targets * 2 / 3) continue;
            frames(5);
            shot(picture);
        }
        play(1.5);
        shot(picture + "_result");
    }

    /// Like a fast player, taps once more while the last hit is still being shown.
    Callback<bool()> withATapTooMany(Callback<bool()> hand, Vec2 point) const
    {
        return [this, hand, point, hits = std::make_shared<int>(0)] {
            if (*hits == targets) tap(point);
            const bool isHit = hand();
            *hits += isHit;
            return isHit;
        };
    }

    DungeonObject* targetWithin(Vec2 point, float distance) const
    {
        for (auto* monster : game->getMonsters()) {
            if (monster->isTarget() && monster->getPosition().distance(point) < distance) return monster;
        }
        return nullptr;
    }

    /// At most seven taps per second.
    static bool drum()
    {
        const double began = Clock::seconds();
        tap(kField);
        while (Clock::seconds() - began < 7.5 / 60) frames();
        return true;
    }

    bool strikeThief()
    {
        const Vec2 hero{360, 880};
        const DungeonObject* thief = targetWithin(hero, 160);
        if (thief) tap(kPad + (thief->getPosition() - hero).direction() * 110);
        return thief != nullptr;
    }

    bool shootKey()
    {
        if (!targetWithin({360, 832}, 60)) return false;
        tap(kField);
        return true;
    }

    static void expectPaid(int quantity)
    {
        const int category = ModeDataManager::getInstance()->getSelectedTreasure()->ItemCategory;
        EXPECT_EQ(textOf("lbl_result"), RewardItemSlot::quantityText({0, category, 0, std::to_string(quantity)}));
    }

    void expectClear(bool clear)
    {
        ASSERT_TRUE(shown("PopupTreasureResult"));
        EXPECT_EQ(ModeDataManager::getInstance()->getSelectedTreasure()->ClearCount, int(clear));
        walk("tap btn_receive\nwait PopupRewardItem\nwait 1\nback\nwait scene stage\nexpect agreed");
        EXPECT_FALSE(ModeDataManager::getInstance()->getSelectedTreasure());
    }

    UITreasureComponentBase* game = nullptr;
    int targets = 0;
    FloatsInteger perfectReward;
};

TEST_F(Treasure, GoldIsClearedByFastTappingAndRaisesTheLevel)
{
    enter(kGold, 1, "UITGoldDungeonComponent", 2, 25);
    playWith(drum, "gold");
    EXPECT_EQ(textOf("lbl_kills"), std::to_string(targets));
    EXPECT_NE(textOf("lbl_result"), "0");
    walk("expect PopupDungeonLevelup\nexpect \"Lv.3\"\nback\nwait no PopupDungeonLevelup");
    expectClear(true);
}

TEST_F(Treasure, TheResultIsNotClosedByAPlayerWhoIsStillTapping)
{
    constexpr Vec2 kReceive{360, 192};
    enter(kGold, 1, "UITGoldDungeonComponent", 2);
    while (game->isRunning()) drum();
    ASSERT_TRUE(playUntil([] { return shown("PopupTreasureResult"); }));
    for (int i = 0; i < 9; ++i) {
        tap(kReceive);
        play(0.1);
    }
    EXPECT_FALSE(shown("PopupRewardItem"));
    EXPECT_EQ(textOf("lbl_title"), "Victory!");
    play(0.5);
    tap(kReceive);
    EXPECT_TRUE(playUntil([] { return shown("PopupRewardItem"); }, 1));
}

TEST_F(Treasure, KeysAreWorthFiveTimesAsMuchInTheSecondHalf)
{
    enter(kKey, 5, "UITKeyDungeonComponent", 15);
    playWith(withATapTooMany([this] { return shootKey(); }, kField), "key");
    const FloatsInteger each = ModeDataManager::getTreasureDungeonPerDropQnty(ModeDataManager::getInstance()->getSelectedTreasure());
    expectPaid(targets / 2 * each.toInt() + (targets - targets / 2) * (each * 5).toInt());
    expectClear(true);
}

TEST_F(Treasure, OneMissedKeyFailsTheRunButTheOthersArePaid)
{
    enter(kKey, 1, "UITKeyDungeonComponent", 1);
    ASSERT_TRUE(playUntil([this] { return textOf("lbl_progress") == std::to_string(targets - 1); }));
    ASSERT_TRUE(playUntil([this] { return game->getMonsters().front()->getPositionX() > 500; }));
    playWith([this] { return shootKey(); }, "key_failed");
    EXPECT_EQ(textOf("lbl_kills"), format("%d/%d", targets - 1, targets));
    expectClear(false);
}

TEST_F(Treasure, CoinsGrowWithTheComboAndGetTheirBonusOnce)
{
    enter(kCoin, 5, "UITKCoinDungeonComponent", 15);
    const int withBonus = UserResourceManager::getInstance()->addUserResIsBuff(ItemCategory::KCoin, perfectReward.toInt());
    ASSERT_GT(withBonus, perfectReward.toInt());
    playWith(withATapTooMany([this] { return strikeThief(); }, kPad - Vec2{0, 110}), "coin");
    expectPaid(withBonus);
    expectClear(true);
}

TEST_F(Treasure, AnInstantlyClearedCoinGamePaysAsMuchAsAPerfectOne)
{
    startAs("mid", format("\nset_treasure_level,%d,15; pick_treasure,%d", kCoin, kCoin));
    const auto* chosen = ModeDataManager::getTreasureDungeonData(kCoin, 5);
    ModeDataManager::getInstance()->setSelectedTreasure(chosen);
    PlayMode::endPlayStage([](int) {});
    play(1);
    const auto coins = [this] { return int(server::owned(stored(), server::KCoin)); };
    const int before = coins();
    PlayMode::instanceTreasure([](int) {});
    play(1);
    EXPECT_EQ(coins() - before, UserResourceManager::getInstance()->addUserResIsBuff(
                                    ItemCategory::KCoin, ModeDataManager::getTreasureDungeonPerfectReward(chosen).toInt()));
}

TEST_F(Treasure, AMissedStrikeOrAThiefWhoGetsThroughBreaksTheCombo)
{
    enter(kCoin, 3, "UITKCoinDungeonComponent", 6);
    const auto strikeFive = [this] {
        for (int hits = 0, frame = 0; hits < 5 && frame < 10 * 60; ++frame, frames()) hits += strikeThief();
        EXPECT_EQ(textOf("lbl_combo_level"), "K-Coins x2");
    };
    const auto isBroken = [] { return textOf("lbl_combo_level").empty(); };
    strikeFive();
    tap(kPad - Vec2{0, 110});  // no thieves come from the south at this difficulty
    EXPECT_TRUE(playUntil(isBroken, 0.1));
    strikeFive();
    ASSERT_TRUE(playUntil(isBroken));
    EXPECT_FALSE(shown("lbl_combo"));

    walk("tap UIModeExit\ntap btn_notice_right\nwait PopupTreasureResult\nwait 1.5");
    expectPaid(UserResourceManager::getInstance()->addUserResIsBuff(ItemCategory::KCoin, 30 * 2 * (4 + 2)));
    expectClear(false);
}

TEST_F(Treasure, TheHardestGoldGameCanBeClearedByHand)
{
    enter(kGold, 5, "UITGoldDungeonComponent", 50);
    playWith(drum, "gold_hardest");
    expectClear(true);
}

TEST_F(Treasure, TheLastStoneDoublesTheRubies)
{
    enter(kRuby, 5, "UITRubyDungeonComponent", 50);
    playWith(drum, "ruby");
    EXPECT_EQ(textOf("lbl_kills"), format("%d/%d", targets, targets));
    expectPaid(perfectReward.toInt());
    EXPECT_TRUE(shown("doubled"));
    expectClear(true);
}

TEST_F(Treasure, TheClockStopsDuringTheQuestionAndThenRunsOut)
{
    enter(kRuby, 1, "UITRubyDungeonComponent");
    for (int i = 0; i < 12; ++i) drum();
    back();
    const std::string left = textOf("lbl_progress");
    play(2);
    EXPECT_EQ(textOf("lbl_progress"), left);
    back();
    playWith([] { return false; }, "ruby_failed");
    expectPaid(4);
    expectClear(false);
    EXPECT_EQ(ModeDataManager::getTreasureDungeonData(kRuby, 1)->Exp, 5) << "half as much as for a win";
}

TEST_F(Treasure, LeavingAtOncePaysNothingAndReturnsToTheStage)
{
    enter(kCoin, 1, "UITKCoinDungeonComponent");
    walk(
        "tap UIModeExit\ntap btn_notice_right\nwait PopupTreasureResult\ntap btn_receive\nwait scene stage\ntry btn_menu_close\nexpect "
        "agreed");
    EXPECT_TRUE(playGoesOn());
}

TEST_F(Treasure, TheGameStopsBehindTheResultAfterLeavingWithTheBackKey)
{
    enter(kKey, 3, "UITKeyDungeonComponent");
    ASSERT_TRUE(playUntil([this] { return !game->getMonsters().empty(); }));
    const DungeonObject* key = game->getMonsters().front();
    walk("back\ntap btn_notice_right\nwait PopupTreasureResult");
    EXPECT_FALSE(key->isTarget());
}

TEST_F(Treasure, AnEndWithoutAnAnswerReturnsToTheStage)
{
    enter(kGold, 3, "UITGoldDungeonComponent");
    drum();
    refuseNext("/End/", kNoWord);
    walk("tap UIModeExit\ntap btn_notice_right\nwait scene stage\ndismiss\ntry btn_menu_close\nexpect agreed");
    EXPECT_TRUE(playGoesOn());
}

TEST_F(Treasure, ARestartDuringTheRewardIsNotReplacedByTheStage)
{
    enter(kGold, 3, "UITGoldDungeonComponent");
    drum();
    walk("tap UIModeExit\ntap btn_notice_right\ntap btn_receive\nwait PopupRewardItem");
    road.clear();
    restart();
    EXPECT_EQ(std::ranges::count(road, Scenes::Restart), 1);
    walk("dismiss\nexpect agreed");
}

TEST_F(Treasure, TapsMeantForTheGameDoNotCloseItsReward)
{
    enter(kGold, 3, "UITGoldDungeonComponent");
    drum();
    walk("tap UIModeExit\ntap btn_notice_right\ntap btn_receive\nwait PopupRewardItem\nwait 0.3");
    for (int hasty = 0; hasty < 3; ++hasty) tap({360, 100});
    walk("wait 0.3\nexpect PopupRewardItem\nwait 1\ntap 360 100\nwait scene stage");
}

TEST_F(Treasure, ALevelOfAnUnknownGameReturnsToTheStage)
{
    startAs("mid");
    const ModeDataManager::Treasure unknown;
    ModeDataManager::getInstance()->setSelectedTreasure(&unknown);
    changeScene(Scenes::TreasureDungeon);
    ASSERT_TRUE(playUntil([] { return sceneType() == Scenes::TreasureDungeon; }));
    EXPECT_TRUE(reach(Scenes::Stage));
    ModeDataManager::getInstance()->clearSelection();
}

TEST(TouchPad, IsDividedByItsDiagonalsAroundADeadSquare)
{
    const std::pair<Vec2, std::optional<TouchType>> touches[] = {{{-150, 10}, TouchType::Left},
                                                                 {{10, -150}, TouchType::Bottom},
                                                                 {{240, 230}, TouchType::Right},
                                                                 {{230, 240}, TouchType::Top},
                                                                 {{20, -20}, std::nullopt}};
    for (const auto& [point, direction] : touches) EXPECT_EQ(PTouchPad::getDirection(point, 50), direction) << point.x << " " << point.y;
}

}  // namespace
