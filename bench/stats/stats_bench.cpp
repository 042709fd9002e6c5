#include "bench/Bench.h"
#include "bench/Game.h"
#include "stats/StatManager.h"

#include <deque>

using namespace DB::Struct;
using STAT::Category;
using STAT::Group;

namespace {

constexpr int kHeroes = 100;
constexpr int kWorn = 4;       // items worn by each hero
constexpr int kPassives = 34;  // shared by all; 40 containers together with the hero's own stats and the owned effect

/// Does the same work as a hero: keeps the values of each container, and adds up a type again when one of them has changed.
struct Fighter : STAT::ReloadDelegate {
    void reloadStat(STAT::Container* container) override
    {
        for (const StatClass* stat : static_cast<StatContainer*>(container)->getStatList()) {
            const int type = STAT::typeOf(stat->getStatType());
            if (std::exchange(values[type][container], stat->getStatValue()) == stat->getStatValue()) continue;
            sums[type] = 0;
            for (const auto& [source, value] : values[type]) sums[type] += value;
        }
    }
    void releaseStat(STAT::Container*) override {}

    Hero::UserData record;
    std::map<int, std::map<STAT::Container*, FloatsInteger>> values;
    std::map<int, FloatsInteger> sums;
};

struct Roster {
    Roster()
    {
        installation.readTables();
        build();
    }

    void build()
    {
        stats.dailyReset();
        fighters.clear();
        items.clear();
        passives.clear();
        for (int id = 1; id <= kPassives; ++id)
            add(Category::PartyPassive, &passives.emplace_back(RenewItemPassive::InfoData{id, 4001 + id % 2, 2, 10}));
        for (int id = 1; id <= kHeroes; ++id) addHero(id);
        for (int id = 1; id <= kHeroes; ++id) stats.enabledStatContainer(Category::Owned, id, true);
        if (fighters.front().sums[STAT::Attack].isZero()) throw std::runtime_error("the stat tables did not load");
    }

    StatContainer* add(Category category, STAT::Source record)
    {
        StatContainer* container = stats.addStatContainer(Group::None, category, record);
        container->setEnabledStat(true);
        return container;
    }

    void addHero(int id)
    {
        Fighter& fighter = fighters.emplace_back();
        fighter.record = {&heroRow, nullptr, id, 500, 3, 1, {}};
        stats.addStatContainer(Group::Item, Category::Hero, &fighter.record);
        StatContainer* basic = add(Category::Basic, &fighter.record);
        const auto drawOn = [&](StatContainer* container) {
            container->addReloadDelegate(&fighter);
            if (container->getCategory() != Category::OwnedTotal) container->addCombatDelegate(basic);
            fighter.reloadStat(container);
        };
        drawOn(basic);
        drawOn(stats.findStatContainer(Category::OwnedTotal, heroRow.OwnedStatId));
        for (const auto& [passiveId, container] : stats.findContainerMap(Group::Item, Category::PartyPassive)) drawOn(container);
        for (int i = 0; i < kWorn; ++i)
            drawOn(add(Category::Equipment, &items.emplace_back(Item::UserData{id * kWorn + i, 1, &itemRow, true, 5, 1, 2003})));
    }

    bench::Installation installation;
    StatManager& stats = *StatManager::getInstance();
    const Hero::BasicData heroRow{.StatGroupGrouping = 1001, .OwnedStatId = 52000001, .CombatRate = 5};
    const Item::BasicData itemRow{.CombatRate = 10};
    std::deque<Fighter> fighters;
    std::deque<Item::UserData> items;
    std::deque<RenewItemPassive::InfoData> passives;
};

const bench::Figure building("stats: building 100 heroes with 40 containers each", 40, "ms", [] {
    Roster roster;
    return bench::milliseconds([&] { roster.build(); });
});

const bench::Figure levelUp("stats: a level for one of them", 8, "µs", [] {
    Roster roster;
    return bench::microseconds([&] {
        ++roster.fighters.front().record.Lv;
        roster.stats.buildup(Category::Basic, 1);
    });
});

const bench::Figure item("stats: a build-up of one hero's item", 8, "µs", [] {
    Roster roster;
    return bench::microseconds([&] {
        roster.items.front().BuildUp += 10;
        roster.stats.buildup(Category::Equipment, roster.items.front().Id);
    });
});

const bench::Figure passive("stats: a build-up of a passive that all 100 share", 500, "µs", [] {
    Roster roster;
    return bench::microseconds([&] {
        ++roster.passives.front().BuildUp;
        roster.stats.buildup(Category::PartyPassive, 1);
    });
});

}  // namespace
