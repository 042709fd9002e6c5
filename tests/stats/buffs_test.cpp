#include "app/TimeEventManager.h"
#include "stats/BTSManager.h"
#include "tests/stats/StatTest.h"

using namespace DB::Struct;

namespace {

struct Icon : BTSProgressDelegate {
    void timeUpdate(float percent) override { shown.push_back(int(percent)); }
    std::vector<int> shown;
};

class Buffs : public StatTest {
protected:
    static BTSManager& buffs() { return *BTSManager::getInstance(); }

    BTSContainer* give(Category category, BTSManager::Source record, bool playerSide = true, int level = 0, int grade = 0)
    {
        return buffs().addContainer(Group::Battle, category, BTSManager::getParam(category, record, playerSide, level, grade), &fighter);
    }

    static void pass(float seconds)
    {
        TimeEventManager::getInstance()->update(0);  // a new delegate misses the first pass
        TimeEventManager::getInstance()->update(seconds);
    }

    const DB::Struct::Skill::BuffData rage{.Id = 8, .StatGroupGrouping = kBuff};
    DB::Struct::Skill::SetData skill{.Id = 3, .BuffId = 8, .BuffDuration = 400, .Buff = &rage};
    FormationStat::StatData front{.Id = 8, .StatGroupGrouping = kBuff, .BuildUp = 2};
    Follower<BTSContainer> fighter;
};

}  // namespace

TEST_F(Buffs, EachSideGetsItsOwnLevelAndContainer)
{
    auto& hero = makeHero(8);
    hero.Lv = 120;
    hero.Grade = 2;
    skill.BuildUp = 3;
    const Hero::AttributeData attribute{.Id = 8, .HeroId = 8, .ReqLevel = 20, .StatGroupGrouping = kBuff};

    // The opponent's side has level 4 and grade 1.
    const std::tuple<Category, BTSManager::Source, int, int> cases[] = {
        {Category::Formation, &front, 2000, 3000},
        {Category::Attribute, &attribute, 2000, 1000},
        {Category::Support, &hero, 91500, 3000},
        {Category::Skill, &skill, 2000, 2500},
    };
    for (const auto& [category, record, players, others] : cases) {
        SCOPED_TRACE(int(category));
        const BTSContainer* own = give(category, record);
        EXPECT_EQ(fighter.sum(STAT::Attack), players);
        EXPECT_EQ(typesOf(own->getStatList()), (std::vector{504, 501}));
        EXPECT_EQ(give(category, record), own);

        EXPECT_EQ(give(category, record, false, 4, 1)->getContainerID(), 100'000'008);
        EXPECT_EQ(fighter.sum(STAT::Attack), players + others);
        EXPECT_EQ(buffs().findContainer(category, record), own);

        buffs().removeContainerMap(category);
        EXPECT_TRUE(fighter.held.empty());
    }

    front.StatRow = DB::table<DB::StatDB>().getStatList(kBuff).front();
    EXPECT_EQ(VMHelper::getString(BTSManager::getParam(Category::Formation, &front, false, 4), "Value"), "3000E+0");
}

TEST_F(Buffs, ATimedBuffShowsItsProgressAndEndsUnlessItIsCastAgain)
{
    Icon icon, lastingIcon;
    BTSContainer* buff = give(Category::Skill, &skill);
    buff->addClassBuff(&icon);
    give(Category::Formation, &front)->addClassBuff(&lastingIcon);

    pass(3);
    EXPECT_EQ(icon.shown.back(), 75);
    buff->reload();
    pass(0.5f);
    EXPECT_EQ(icon.shown.back(), 13);
    buffs().buildup(Category::Skill, skill.Id, 2);  // doesn't add time
    pass(3.5f);
    EXPECT_EQ(fighter.held.size(), 2u);

    pass(0.25f);
    EXPECT_EQ(icon.shown.back(), 100);
    EXPECT_EQ(buffs().findContainer(Category::Skill, 8), nullptr);
    EXPECT_EQ(fighter.sum(STAT::Attack), 2000) << "only the formation is left";
    EXPECT_TRUE(lastingIcon.shown.empty());
}

TEST_F(Buffs, ALevelGainedInBattleAffectsTheFighters)
{
    give(Category::Skill, &skill);
    buffs().buildup(Category::Skill, skill.BuffId, 9);  // an id of another skill's row
    buffs().buildup(Category::Skill, skill.Id, 0);
    EXPECT_EQ(fighter.sum(STAT::Attack), 1000);
    buffs().buildup(Category::Skill, skill.Id, 2);
    EXPECT_EQ(fighter.sum(STAT::Attack), 1500);
    buffs().clearAll();

    auto& hero = makeHero(1);
    BTSContainer* support = give(Category::Support, &hero);
    hero.Lv = 2;
    support->setParam(BTSManager::getParam(Category::Support, &hero));
    support->buildup();
    EXPECT_EQ(fighter.sum(STAT::Attack), 2000);
    support->setGrade(2);
    support->gradeup();
    EXPECT_EQ(fighter.sum(STAT::Attack), 3000);
    EXPECT_EQ(BTSManager::getSupportStatView(&hero), "Party Critical Chance +2.00%\nParty Attack +20.00%");
}

TEST_F(Buffs, NoneExistWithoutARowOrOutsideTheBattleGroup)
{
    auto& hero = makeHero(1);
    hero.SupportStatData = nullptr;
    skill.Buff = nullptr;
    EXPECT_EQ(give(Category::Support, &hero), nullptr);
    EXPECT_EQ(give(Category::Skill, &skill), nullptr);
    EXPECT_EQ(give(Category::Skill, &front), nullptr);
    EXPECT_EQ(BTSManager::getSupportStatView(&hero), "");

    give(Category::Formation, &front);
    buffs().removeContainerMap(Category::Formation, Group::Item);
    EXPECT_EQ(fighter.held.size(), 1u);
    registry().clearDataBase();
    EXPECT_TRUE(fighter.held.empty());
}

TEST_F(Buffs, AFighterThatIsDestroyedIsNoLongerNotified)
{
    auto fallen = std::make_unique<Follower<BTSContainer>>();
    give(Category::Skill, &skill)->addReloadDelegate(fallen.get());
    fallen.reset();
    pass(5);
    EXPECT_TRUE(fighter.held.empty());
}

TEST_F(Buffs, ASkillsRateComesFromItsEffectOrItsBuff)
{
    const std::tuple<DB::Struct::Skill::InfoData, int, double> cases[] = {
        {{.ActiveType = 1, .EffectType = 1}, 8, 300},
        {{.ActiveType = 1, .EffectType = 4}, 8, 3},
        {{.ActiveType = 2, .EffectType = 1}, 0, 300},
        {{.ActiveType = 2, .EffectType = 1}, 8, 20},
    };
    skill.EffectRate = 1.5;
    for (const auto& [info, buffId, rate] : cases) {
        skill.Info = &info;
        skill.BuffId = buffId;
        EXPECT_DOUBLE_EQ(BTSManager::getBuffBuildupRate(&skill, 3), rate);
    }
}
