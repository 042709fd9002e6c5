#include "hero/model/HeroDB.h"
#include "hero/model/SkillDB.h"
#include "hero/model/SkinDB.h"
#include "items/data/ItemCreator.h"
#include "items/data/KorvoItemController.h"
#include "party/FormationController.h"
#include "tests/hero/HeroTest.h"

namespace {

using Heroes = HeroTest;

DB::SkinDB& skins() { return DB::table<DB::SkinDB>(); }
DB::SkillDB& skills() { return DB::table<DB::SkillDB>(); }

TEST(HeroStats, CombineByTheRulesOfTheirType)
{
    const std::array<int, 4> cases[] = {
        // type, the hero's own value, bonus, result
        {1, 1000, 2500, 1250}, {1, 1000, -500, 1000},  {3, 1000, 2500, 800},   {4, 500, 300, 800},
        {8, 500, 300, 0},      {14, 5000, 5000, 7500}, {14, 9000, 9000, 9500}, {15, 6000, 6000, 9500},
    };
    for (const auto [type, basic, bonus, result] : cases)
        EXPECT_EQ(KorvoHeroClass::getStatByType(type, basic, bonus).toInt(), result) << type;
}

TEST_F(Heroes, ANewPlayerHasAParty)
{
    std::vector<int> party;
    for (const Record* fighter : heroes().getSpawnHeroesData(ModeType::Stage, SortType::PositionID)) party.push_back(fighter->HeroId);
    EXPECT_EQ(party, (std::vector{kBram, kAldric, kWren}));
    EXPECT_EQ(heroes().getUserOwned(), 3);
    EXPECT_EQ(skins().getHeroActiveSkinCount(0), 3);
    EXPECT_GT(attackOf(kAldric), 0);
    EXPECT_EQ(heroes().getHeroUIStat(kPip).size(), 11u);
}

TEST_F(Heroes, ABurstOfLevelsIsPaidAtOnceAndReportedOnce)
{
    const FloatsInteger attack = attackOf(kBram), power = hero(kBram).BattlePower;
    for (const int levels : {1, 10, 1, 5}) {
        heroes().heroLevelUp(kBram, levels);
        heroes().heroLevelUp(kWren, 1);
        play(0.2);
    }
    EXPECT_EQ(hero(kBram).Lv, 13);
    EXPECT_LT(shownAmount(ItemCategory::Gold), 1000000);
    finish();

    EXPECT_EQ(wiretap.count("LevelUp"), 2);
    EXPECT_GT(attackOf(kBram), attack);
    EXPECT_GT(hero(kBram).BattlePower, power);
    EXPECT_TRUE(hero(kBram).Attributes.front()->Unlocked);
    expectAgreed();
}

TEST_F(Heroes, AnAnswerBeforeNewLevelsAreReportedUndoesNeitherThemNorTheirPrice)
{
    give("set_hero_stones,10100301,10");
    V2SM::getInstance()->send(V2Type::SyncBasicRes);
    heroes().heroUpgrade(kBram);
    heroes().heroLevelUp(kBram, 10);
    const int left = shownAmount(ItemCategory::Gold);
    for (int frame = 0; frame < 60; ++frame) {
        frames();
        ASSERT_EQ(shownAmount(ItemCategory::Gold), left) << frame;
        ASSERT_EQ(hero(kBram).Lv, 11) << frame;
    }
    EXPECT_EQ(hero(kBram).Grade, 4);
    finish();
    expectAgreed();
}

TEST_F(Heroes, LevelsEndAtTheTopOrWhenTheGoldRunsOut)
{
    give("set_hero,10100301,9999;set_res,Gold,1E+30");
    heroes().heroLevelUp(kBram, 10);
    EXPECT_EQ(hero(kBram).Lv, 9999);
    EXPECT_EQ(heroes().getHeroEnabledLvUpCnt(kBram), 1);
    heroes().heroLevelUp(kBram, 1);
    EXPECT_EQ(heroes().getHeroEnabledLvUpCnt(kBram), 0);
    finish();
    EXPECT_EQ(stored(kBram, "Lv"), 10000);
    EXPECT_EQ(ask(V2Type::HeroLevelUp, {{"Id", kBram}, {"Level", 1}}), server::OverLimit);

    give("set_res,Gold,0");
    heroes().heroLevelUp(kWren, 1);
    EXPECT_EQ(hero(kWren).Lv, 1);
    EXPECT_EQ(ask(V2Type::HeroLevelUp, {{"Id", kWren}, {"Level", 1}}), server::NotEnough);
    EXPECT_EQ(ask(V2Type::HeroLevelUp, {{"Id", kWren}, {"Level", -5}}), server::NoInput);
    EXPECT_EQ(ask(V2Type::HeroLevelUp, {{"Id", kPip}, {"Level", 1}}), server::NoMatch);
}

TEST_F(Heroes, LevelsBoughtDuringAReportAreReportedTogether)
{
    server().fail({.path = "LevelUp", .delay = 5});
    const FloatsInteger attack = attackOf(kBram);
    for (int taps = 0; taps < 8; ++taps) {
        heroes().heroLevelUp(kBram, 1);
        play(0.5);
    }
    EXPECT_EQ(wiretap.count("LevelUp"), 1);
    EXPECT_EQ(hero(kBram).Lv, 9);
    EXPECT_GT(attackOf(kBram), attack);
    play(2);
    finish();
    EXPECT_EQ(wiretap.count("LevelUp"), 2);
    expectAgreed();
}

TEST_F(Heroes, LevelsThatTheServerDoesNotGrantAreTakenBack)
{
    const FloatsInteger attack = attackOf(kBram);
    for (const int code : {int(server::NotEnough), -100, 3008}) {  // the sender isn't called back for the last two
        heroes().heroLevelUp(kBram, 10);
        refuseNext(code);
        finish();
        EXPECT_EQ(hero(kBram).Lv, 1) << code;
        EXPECT_EQ(attackOf(kBram), attack) << code;
        expectAgreed();
    }
}

TEST_F(Heroes, ARefundReturnsAllGoldEvenForLevelsNotYetReported)
{
    heroes().heroLevelUp(kBram, 10);
    heroes().heroRefundLevel(kBram);
    finish();
    EXPECT_EQ(hero(kBram).Lv, 1);
    EXPECT_FALSE(hero(kBram).Attributes.front()->Unlocked);
    EXPECT_EQ(shownAmount(ItemCategory::Gold), 1000000);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 800);
    expectAgreed();

    EXPECT_EQ(ask(V2Type::HeroRefund, {{"Id", kBram}}), 2);
    give("set_hero,10100301,5;set_res,Ruby,199");
    EXPECT_EQ(ask(V2Type::HeroRefund, {{"Id", kBram}}), 1);
}

TEST_F(Heroes, GradesCostStonesAndBringASkin)
{
    EXPECT_FALSE(hero(kBram).UpgradeReady);
    EXPECT_EQ(ask(V2Type::HeroUpgrade, {{"Id", kBram}}), server::NotEnough);
    give("set_hero_stones,10100301,30");
    const FloatsInteger attack = attackOf(kBram);

    for (const int grade : {4, 5}) {
        EXPECT_TRUE(hero(kBram).UpgradeReady);
        heroes().heroUpgrade(kBram);
        finish();
        EXPECT_EQ(hero(kBram).Grade, grade);
    }
    EXPECT_FALSE(hero(kBram).UpgradeReady);
    EXPECT_GT(attackOf(kBram), attack * 2);
    EXPECT_EQ(heroes().getHeroStoneQuantity(kBram), 0);
    EXPECT_EQ(skins().getHeroActiveSkinCount(kBram), 2);
    expectAgreed();
}

TEST_F(Heroes, StonesAreExtractedForOneHeroOrForAllButTheRareOnes)
{
    give("set_hero_stones,0,10;set_hero,10100501,1,7");
    heroes().heroExtract(kAldric, 4);
    finish();
    EXPECT_EQ(heroes().getHeroStoneQuantity(kAldric), 6);
    EXPECT_EQ(shownAmount(ItemCategory::LevelStone), 1000 + heroes().getEpicStoneByExtract(kAldric, 4));
    EXPECT_EQ(ask(V2Type::HeroExtract, {{"Id", kAldric}, {"Quantity", 7}}), server::NotEnough);

    wiretap.answerNextWith(envelope(5, R"("ResponseList":[])"));
    EXPECT_EQ(ask(V2Type::HeroesExtracts), 5);
    EXPECT_EQ(heroes().getHeroStoneQuantity(kBram), 10);

    EXPECT_EQ(ask(V2Type::HeroesExtracts), 0);
    EXPECT_EQ(heroes().getOwnedHeroStoneData(), heroes().getOwnedHeroStoneData(0, 5));
    EXPECT_EQ(heroes().getHeroStoneQuantity(kIsolde), 10);
    expectAgreed();
}

TEST_F(Heroes, FurtherCopiesBecomeStonesAndRefundsOnBothSides)
{
    const int secondSkin = skins().getSkinByNum(kAldric, 1)->Id;
    const auto grant = [this](int category, int id, int copies) {
        server::grant(player(), server::reward(category, id, copies));
        ItemCreator::createItem(category, id, engine::toText(copies), 0);
    };
    const FloatsInteger attack = attackOf(kBram);
    grant(ItemCategory::Hero, kPip, 3);
    grant(ItemCategory::Hero, kWren, 2);
    EXPECT_TRUE(hero(kPip).isOwned());
    EXPECT_EQ(heroes().getHeroStoneQuantity(kPip), 2 * hero(kPip).BasicData->StoneQuantity);
    EXPECT_GT(attackOf(kBram), attack);  // from Pip's owned effect

    grant(ItemCategory::Skin, secondSkin, 1);
    KorvoItemController::getInstance()->changeHeroSkin(kAldric, secondSkin);
    grant(ItemCategory::Skin, secondSkin, 2);
    finish();
    EXPECT_EQ(hero(kAldric).ItemSkinId, secondSkin);
    EXPECT_EQ(shownAmount(ItemCategory::Ruby), 1000 + 2 * skins().find(secondSkin)->RefundQuantity);
    expectAgreed();

    EXPECT_EQ(ask(V2Type::ChangeHeroSkin, {{"HeroId", kBram}, {"ItemSkinId", secondSkin}}), server::NoMatch);
    EXPECT_EQ(ask(V2Type::ChangeHeroSkin, {{"HeroId", kBram}, {"ItemSkinId", skins().getSkinByNum(kBram, 1)->Id}}), server::NoMatch);
}

TEST_F(Heroes, ASkillIsRaisedForItsPriceWhichIsRefundedAfterARefusal)
{
    give("set_hero_stones,10100301,100");
    for (const int grade : {1, 2}) {  // the first costs hero stones, the second level stones
        const auto* skill = skills().getSetData(kBram, grade);
        const FloatsInteger power = hero(kBram).BattlePower;
        std::vector<bool> outcomes;
        const auto buildUp = [&] {
            skills().buildup(skill->Id, [&](auto* risen) { outcomes.push_back(risen != nullptr); });
            finish();
            expectAgreed();
        };
        refuseNext(server::NotEnough);
        buildUp();
        buildUp();
        buildUp();  // needs the next grade
        EXPECT_EQ(outcomes, (std::vector{false, true, false}));
        EXPECT_EQ(skill->BuildUp, 2);
        EXPECT_GT(hero(kBram).BattlePower, power);
        EXPECT_EQ(ask(V2Type::SkillBuildUp, {{"Id", skill->Id}}), server::NotFinished);
    }
    EXPECT_LT(heroes().getHeroStoneQuantity(kBram), 100);
    EXPECT_LT(shownAmount(ItemCategory::LevelStone), 1000);

    const auto* skill = skills().getSetData(kBram, 1);
    heroes().heroUpgrade(kBram);
    finish();
    skills().buildup(skill->Id, {});
    finish();
    EXPECT_EQ(skill->BuildUp, 3);
    expectAgreed();
}

TEST_F(Heroes, TheServerChecksClassesAndNoHeroBothFightsAndSupports)
{
    give("set_hero,10100302,1");
    const auto move = [this](V2Type half, int heroId, int place) {
        FormationController::getInstance()->addHeroState(heroId, place);
        return ask(half);
    };
    EXPECT_EQ(move(V2Type::HeroStates, kPip, 2), server::NoMatch);
    EXPECT_EQ(move(V2Type::HeroStates, kIsolde, 6), server::NoMatch);
    EXPECT_EQ(move(V2Type::HeroSupporter, kPip, 1), server::NotFinished);
    give("set_zone_num,15");
    EXPECT_EQ(move(V2Type::HeroSupporter, kPip, 2), server::NotFinished);
    EXPECT_EQ(move(V2Type::HeroSupporter, kPip, 1), 0);
    EXPECT_EQ(stored(kPip, "ActiveState"), HeroState::Supporting);

    EXPECT_EQ(move(V2Type::HeroStates, kPip, 4), 0);
    EXPECT_EQ(move(V2Type::HeroSupporter, kPip, 0), 0);
    EXPECT_EQ(stored(kPip, "ActiveState"), HeroState::Fighting);
    EXPECT_EQ(stored(kPip, "SupportSlot"), 0);
    EXPECT_EQ(stored(kAldric, "ActiveState"), HeroState::Idle);

    // The last fighter can't be removed.
    EXPECT_EQ(move(V2Type::HeroStates, kPip, 0), 0);
    EXPECT_EQ(move(V2Type::HeroStates, kWren, 0), 0);
    EXPECT_EQ(move(V2Type::HeroStates, kBram, 0), server::NoInput);
    EXPECT_EQ(move(V2Type::HeroSupporter, kBram, 1), server::NoInput);
    EXPECT_EQ(stored(kBram, "PositionId"), 2);
}

TEST_F(Heroes, EquipmentTakesEffectOnlyAfterTheServerHasAcceptedIt)
{
    give("add_equipment,30311101;add_equipment,30311103;add_equipment,30312101");
    const FloatsInteger bare = attackOf(kBram), barePower = hero(kBram).BattlePower;
    auto* poorSword = KorvoItemController::getInstance()->getEquipmentListByType(1, 1).back();
    int answers = 0;

    refuseNext(server::NoMatch);
    heroes().itemEquip(kBram, poorSword, [&](auto*) { ++answers; });
    finish();
    refuseNext(server::NoMatch);
    heroes().itemAutoEquip(kBram, [&](const auto&) { ++answers; });
    finish();
    EXPECT_EQ(answers, 2);
    EXPECT_FALSE(heroes().isAllRelease(kBram));

    heroes().itemEquip(kBram, poorSword);
    finish();
    const FloatsInteger armed = attackOf(kBram);
    EXPECT_GT(armed, bare);

    heroes().itemAutoEquip(kBram);
    finish();
    EXPECT_EQ(heroes().getEquipItems(kBram).size(), 2u);
    EXPECT_EQ(poorSword->LinkHeroId, 0);
    EXPECT_GT(attackOf(kBram), armed);
    EXPECT_FALSE(heroes().isAutoEquip(kBram, 0));

    constexpr int kAnotherOfHisClass = 10100305;
    give("set_hero,10100305,1,1");
    heroes().itemAutoEquip(kAnotherOfHisClass);
    finish();
    EXPECT_EQ(heroes().getEquipItems(kBram).size(), 2u);

    heroes().itemAllRelease(kBram);
    finish();
    EXPECT_EQ(attackOf(kBram), bare);
    EXPECT_EQ(hero(kBram).BattlePower, barePower);
}

TEST_F(Heroes, AnswersAfterARestartAreDropped)
{
    give("set_hero_stones,10100301,100");
    bool isTold = false;
    heroes().heroLevelUp(kWren, 1);
    heroes().heroUpgrade(kBram, [&](Record*) { isTold = true; });
    DB::DataHelper::getInstance()->clearDataBase();
    finish();
    EXPECT_FALSE(isTold);
    EXPECT_EQ(heroes().getHeroData(kBram), nullptr);
}

}  // namespace
