#include "hero/model/SkillDB.h"
#include "tests/stats/StatTest.h"
#include "ui/ItemStatView.h"

using namespace DB::Struct;

namespace {

struct PowerDisplay : UICombatDelegate {
    void updateCombatUI(const FloatsInteger& power) override { shown.push_back(power.toLong()); }
    std::vector<std::int64_t> shown;
};

class Stats : public StatTest {
protected:
    static StatContainer* basicOf(const Hero::UserData& hero) { return stats().findStatContainer(Category::Basic, hero.HeroId); }

    StatContainer* wear(const Hero::UserData& hero, Follower<StatContainer>& follower)
    {
        StatContainer* container = stats().addStatContainer(Group::Item, Category::Equipment, &sword);
        container->addReloadDelegate(&follower);
        container->addCombatDelegate(basicOf(hero));
        stats().enabledStatContainer(Category::Equipment, sword.Id, true);
        return container;
    }

    Item::BasicData swordRow{.Id = 300, .BasicGrade = 1, .StatGroupGrouping = kSword, .CombatRate = 10};
    Item::UserData sword{.Id = 5, .BasicData = &swordRow, .IsOwned = true, .BuildUp = 1, .Grade = 1, .StatGroupGrouping = kSword};
    Follower<StatContainer> knight;
};

}  // namespace

TEST_F(Stats, TheTableAnswersByNameInOrderOfTypes)
{
    const auto rows = FindData::list<StatData>(UnitData::Stat, "StatList", {{"StatGroupGrouping", int(kSword)}});
    EXPECT_EQ(each(rows, &StatData::StatType), (std::vector{101, 104}));
    EXPECT_EQ(rows[0]->TypeData, FindData::get<StatTypeData>(UnitData::Stat, "StatInfoData", {{"Id", 101}}));
    EXPECT_EQ(rows[0]->TypeData->Icon, "a.png");
    EXPECT_EQ(rows[1]->TypeData, nullptr);
    EXPECT_TRUE(FindData::list<StatData>(UnitData::Stat, "StatList").empty());
}

TEST_F(Stats, AHerosStatsGrowWithLevelAndGradeOnceOwned)
{
    auto& hero = makeHero(1);
    stats().setDelegate(Category::Basic, 1, &knight);
    hero.Lv = 11;
    stats().buildup(Category::Basic, 1);
    EXPECT_EQ(knight.reloads, 0);

    stats().enabledStatContainer(Category::Basic, 1, true);
    EXPECT_EQ(knight.sum(STAT::Attack), 200);
    EXPECT_EQ(basicOf(hero)->getStatList()[0]->getStatValue(true).toInt(), 400);

    hero.Grade = 2;
    stats().gradeup(Category::Basic, 1);
    EXPECT_EQ(knight.sum(STAT::Attack), 400);
    EXPECT_EQ(knight.sum(STAT::AttackInterval), 12000) << "a grade must not slow the hero down";
    EXPECT_EQ(basicOf(hero)->getStatList()[0]->getStatValue(true).toInt(), 400) << "there is no higher grade";
}

TEST_F(Stats, BattlePowerComesFromLevelItemsSkillsAndGrade)
{
    auto& hero = makeHero(1);
    EXPECT_EQ(hero.BattlePower.toLong(), 110'000);  // 10 points
    PowerDisplay display;
    stats().addUICombatDelegate(&display, Category::Basic, 1);
    stats().addUICombatDelegate(&display, Category::Basic, 1);

    wear(hero, knight)->addCombatDelegate(basicOf(hero));  // counts only once
    hero.Grade = 2;
    stats().gradeup(Category::Basic, 1);
    stats().removeStatContainer(Group::Item, Category::Equipment, sword.Id);  // 10
    EXPECT_TRUE(knight.held.empty());

    auto& skills = DB::table<DB::SkillDB>();
    skills.find(11)->BuildUp = 7;
    stats().updateSkillCombat(1);  // eight levels add nothing
    skills.find(12)->BuildUp = 6;
    stats().updateSkillCombat(1);  // thirteen levels add 70, which makes 80 points

    EXPECT_EQ(display.shown, (std::vector<std::int64_t>{123'262, 146'524, 120'000, 120'000, 10'340'000}));
    EXPECT_EQ(hero.BattlePower.toLong(), 10'340'000);
}

TEST_F(Stats, AnItemsPowerIsWhatItContributesInAFight)
{
    const StatContainer* container = stats().addStatContainer(Group::Item, Category::Equipment, &sword);
    for (const auto& [level, owned, power] : {std::tuple{0, true, 0}, {9, true, 7250}, {10, true, 7750}, {10, false, 0}}) {
        sword.BuildUp = level;
        sword.IsOwned = owned;
        stats().reload(Category::Equipment, sword.Id);
        EXPECT_EQ(container->getCombat().toInt(), power) << level;
        EXPECT_EQ(sword.BattlePower.toInt(), power) << level;
    }
}

TEST_F(Stats, AnUpgradedItemStaysWithItsHeroAndADisabledOneHasNoEffect)
{
    const StatContainer* container = wear(makeHero(1), knight);
    EXPECT_EQ(knight.sum(STAT::Attack), 600);
    EXPECT_EQ(typesOf(container->getStatListBySortNum(false)), (std::vector{104, 101}));
    EXPECT_EQ(typesOf(container->getStatListBySortNum(true)), (std::vector{101, 104}));

    stats().releaseStatContainer(Category::Equipment, sword.Id);
    EXPECT_TRUE(knight.held.empty());
    sword.StatGroupGrouping = kBetterSword;
    stats().gradeup(Category::Equipment, sword.Id);
    EXPECT_EQ(knight.sum(STAT::Attack), 2200);

    stats().enabledStatContainer(Category::Equipment, sword.Id, false);
    stats().reload(Category::Equipment, sword.Id);
    EXPECT_TRUE(knight.held.empty());
    EXPECT_EQ(container->getStatList()[0]->getStatValue().toInt(), 2200) << "screens still show it";
}

TEST_F(Stats, APassiveHasNoEffectBeforeItsFirstLevel)
{
    RenewItemPassive::InfoData passive{.Id = 9, .StatGroupGrouping = kBonus, .CombatRate = 3};
    const StatContainer* container = stats().addStatContainer(Group::Item, Category::PartyPassive, &passive);
    EXPECT_TRUE(container->getStatList()[0]->getStatValue().isZero());
    EXPECT_EQ(container->getStatList()[0]->getStatValue(true).toInt(), 150);

    passive.BuildUp = 4;
    stats().buildup(Category::PartyPassive, 9, Group::Item);
    EXPECT_EQ(container->getStatList()[0]->getStatValue().toInt(), 300);
    EXPECT_EQ(container->getCombat().toInt(), 450);
    EXPECT_EQ(stats().findStatContainer(Category::PartyPassive, &passive)->getData<RenewItemPassive::InfoData>(), &passive);
}

TEST_F(Stats, OwnedEffectsOfOneKindAddUpToATotal)
{
    auto& first = makeHero(1);
    makeHero(2);
    ItemSkinData plainSkin{.Id = 40};
    FormationStat::GroupData formation{.Id = 50, .OwnedStatId = kFormationEffect, .BuildUp = 2};
    stats().addStatContainer(Group::Item, Category::Skin, &plainSkin);
    stats().addStatContainer(Group::Item, Category::FormationGroup, &formation);

    const auto& totals = stats().findContainerMap(Group::Item, Category::OwnedTotal);
    ASSERT_EQ(totals.size(), 2u);
    for (const auto& [id, total] : totals) total->addReloadDelegate(&knight);

    for (const int id : {1, 2, 2, 40}) stats().enabledStatContainer(Category::Owned, id, true);
    EXPECT_EQ(knight.sum(STAT::Attack), 300);
    first.Grade = 2;
    stats().gradeup(Category::Owned, 1);
    EXPECT_EQ(knight.sum(STAT::Attack), 350);
    stats().enabledStatContainer(Category::Owned, 50, true);
    EXPECT_EQ(knight.sum(STAT::Attack), 550);
    stats().enabledStatContainer(Category::Owned, 1, false);
    stats().removeStatContainer(Group::Item, Category::Owned, 2);
    EXPECT_EQ(knight.sum(STAT::Attack), 200);

    EXPECT_EQ(stats().getOwnedGroupList(7), std::vector{stats().findStatContainer(Category::Owned, 50)});
}

TEST_F(Stats, AChangeAffectsOnlyWhatDependsOnIt)
{
    wear(makeHero(1), knight);
    makeHero(2);
    PowerDisplay wearer, other;
    Follower<StatContainer> archer;
    stats().addUICombatDelegate(&wearer, Category::Basic, 1);
    stats().addUICombatDelegate(&other, Category::Basic, 2);
    stats().setDelegate(Category::Basic, 2, &archer);
    knight.reloads = 0;

    for (const int level : {2, 10}) {
        sword.BuildUp = level;
        stats().buildup(Category::Equipment, sword.Id);
    }
    EXPECT_EQ(knight.reloads, 2);
    EXPECT_EQ(wearer.shown.size(), 2u);
    EXPECT_TRUE(other.shown.empty());
    EXPECT_EQ(archer.reloads, 0);
}

TEST_F(Stats, DelegatesMayBeDestroyedOrRemoveTheContainerAtAnyTime)
{
    auto& hero = makeHero(1);
    StatContainer* container = wear(hero, knight);
    auto gone = std::make_unique<Follower<StatContainer>>();
    Follower<StatContainer> last;
    container->addReloadDelegate(gone.get());
    container->addReloadDelegate(&last);

    knight.afterReload = [&] { gone.reset(); };
    container->reload();
    EXPECT_EQ(last.reloads, 1);

    knight.afterReload = [&] { stats().removeStatContainer(Group::Item, Category::Equipment, sword.Id); };
    container->reload();
    EXPECT_TRUE(last.held.empty());
    EXPECT_EQ(hero.BattlePower.toLong(), 110'000);
}

TEST_F(Stats, MissingOrWrongRecordsAreIgnored)
{
    EXPECT_EQ(stats().addStatContainer(Group::Basic, Category::Basic, &sword), nullptr);
    EXPECT_EQ(stats().addStatContainer(Group::Item, Category::Equipment, static_cast<Item::UserData*>(nullptr)), nullptr);
    stats().enabledStatContainer(Category::Artifact, 1, true);
    stats().removeStatContainer(Group::Item, Category::Artifact, 1);
    EXPECT_TRUE(stats().findContainerMap(Group::Item, Category::Artifact).empty());

    makeHero(1);
    EXPECT_EQ(stats().findStatContainer(Category::Hero, 1), nullptr) << "that category has no group of its own";
    EXPECT_NE(stats().findStatContainer(Category::Hero, 1, Group::Item), nullptr);
}

TEST_F(Stats, NoContainerOutlivesTheTables)
{
    wear(makeHero(1), knight);
    registry().clearDataBase();
    EXPECT_EQ(stats().findStatContainer(Category::Basic, 1), nullptr);
    EXPECT_EQ(stats().findStatContainer(Category::Equipment, sword.Id), nullptr);
    EXPECT_TRUE(stats().findContainerMap(Group::Item, Category::OwnedTotal).empty());
}

TEST_F(Stats, ValuesAreFormattedByType)
{
    const std::tuple<int, int, bool, const char*> cases[] = {
        {1, 950, true, "950"},   {202, 950, true, "950"}, {3, 12000, true, "1.20"},    {4, 1250, true, "12.50"},
        {1, 950, false, "9.50"}, {1, 0, true, "0"},       {3, 12000, false, "120.00"}, {4, 0, false, "0.00"},
    };
    for (const auto& [type, value, absolute, written] : cases) EXPECT_EQ(StatManager::convertStrStatValue(type, value, absolute), written);
}

TEST_F(Stats, TheItemViewShowsTheLastItemRequested)
{
    const StatContainer* view = ItemStatView::getStatContainer(&swordRow);
    EXPECT_EQ(view->getCategory(), Category::Equipment);
    EXPECT_EQ(view->getStatList()[0]->getStatValue().toInt(), 600);

    ItemStatView::getStatContainer(Category::Equipment, 5, kBetterSword, 2, 3);
    EXPECT_EQ(view->getContainerID(), 5);
    EXPECT_EQ(view->getStatList()[0]->getStatValue().toInt(), 2600);

    swordRow.ItemType = ItemType::Artifact;
    EXPECT_EQ(ItemStatView::getStatContainer(&swordRow)->getCategory(), Category::Artifact);
    EXPECT_TRUE(ItemStatView::getStatContainer(nullptr)->getStatList().empty());
}
