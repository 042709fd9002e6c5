#pragma once

#include "stats/StatManager.h"
#include "tests/data/DataTest.h"

/// Remembers the values that containers pass to it, as a hero or a fighting character does.
template <class Kind>
struct Follower : STAT::ReloadDelegate {
    void reloadStat(STAT::Container* container) override
    {
        ++reloads;
        auto& values = held[container];
        values.clear();
        for (const auto* stat : static_cast<Kind*>(container)->getStatList())
            values[STAT::typeOf(stat->getStatType())] += stat->getStatValue();
        afterReload();
    }
    void releaseStat(STAT::Container* container) override { held.erase(container); }

    int sum(STAT::Type type)
    {
        FloatsInteger total;
        for (auto& [container, values] : held) total += values[type];
        return total.toInt();
    }

    std::map<STAT::Container*, std::map<int, FloatsInteger>> held;
    int reloads = 0;
    engine::Callback<void()> afterReload;
};

/// Small stat tables with round numbers.
class StatTest : public DataTest {
protected:
    using Category = STAT::Category;
    using Group = STAT::Group;
    enum Grouping { kHeroStats = 1, kSword, kBetterSword, kBonus, kBuff };
    enum OwnedEffect { kHeroEffect = 71, kFormationEffect };

    StatTest()
    {
        load(R"(
            CREATE TABLE tb_type_hero_stat_factor(Grade, StatRate, SupportRate, CombatRate);
            INSERT INTO tb_type_hero_stat_factor VALUES (1, 10000, 10000, 10000), (2, 20000, 15000, 20000);
            CREATE TABLE tb_stat_type(Id, StatName, Icon);
            INSERT INTO tb_stat_type VALUES (101, 'db_stat_0101', 'a.png'), (501, 'db_stat_0101', ''), (504, 'db_stat_0104', '');
            CREATE TABLE tb_stat(Id, StatType, BasicValue, BuildUpValue, BasicRate, BuildUpRate);
            INSERT INTO tb_stat VALUES (1, 1, '100', '10', '', ''), (2, 3, '12000', '0', '', ''),
                (3, 104, '', '', '100', '0'), (4, 101, '', '', '500', '100'), (5, 101, '', '', '2000', '200'),
                (6, 201, '', '', '100', '50'), (7, 501, '', '', '1000', '500'), (8, 504, '', '', '200', '0');
            CREATE TABLE tb_stat_group(Id, GroupingId, StatId, DispType, Sort);
            INSERT INTO tb_stat_group VALUES (1, 1, 1, 1, 1), (2, 1, 2, 1, 2), (3, 2, 3, 2, 1), (4, 2, 4, 1, 2), (5, 3, 5, 1, 1),
                (6, 4, 6, 1, 1), (7, 5, 7, 1, 2), (8, 5, 8, 1, 1), (9, 5, 999, 1, 3);
            CREATE TABLE tb_stat_owned(Id, OwnedGroup, StatGroupGrouping);
            INSERT INTO tb_stat_owned VALUES (71, 1, 4), (72, 7, 4);
            CREATE TABLE tb_stat_collect(Id, ItemId, Grade, CollectType, BasicRate, BuildUpRate);
            INSERT INTO tb_stat_collect VALUES (1, 10, 1, 1, 200, 100), (2, 10, 1, 6, 250, 0), (3, 10, 2, 1, 1500, 100),
                (4, 20, 1, 1, 0, 50), (5, 30, 1, 7, 1, 0);
            CREATE TABLE tb_skill_setting(Id, CharId, ReqGrade);
            INSERT INTO tb_skill_setting VALUES (11, 1, 1), (12, 1, 2))");
    }

    static StatManager& stats() { return *StatManager::getInstance(); }

    DB::Struct::Hero::UserData& makeHero(int id)
    {
        auto& hero = heroes_.emplace_back(DB::Struct::Hero::UserData{&heroRow_, &supportRow_, id, 1, 1, 1, {}});
        stats().addStatContainer(Group::Item, Category::Hero, &hero);
        stats().addStatContainer(Group::Basic, Category::Basic, &hero);
        return hero;
    }

    template <class Stat>
    static std::vector<int> typesOf(const std::vector<const Stat*>& list)
    {
        std::vector<int> types;
        for (const Stat* stat : list) types.push_back(stat->getStatType());
        return types;
    }

private:
    const DB::Struct::Hero::BasicData heroRow_{.StatGroupGrouping = kHeroStats, .OwnedStatId = kHeroEffect, .CombatRate = 10};
    const DB::Struct::Hero::SupportStatData supportRow_{.StatGroupGrouping = kBuff};
    std::deque<DB::Struct::Hero::UserData> heroes_;
};
