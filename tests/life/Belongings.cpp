#include "tests/life/Belongings.h"

#include "data/DataHelper.h"
#include "events/missions/MissionController.h"
#include "items/data/UserResourceManager.h"
#include "tests/life/Person.h"

namespace life {

FloatsInteger owned(const char* figure) { return desktop::clientStanding()[figure]; }
bool has(const char* figure, std::int64_t count) { return owned(figure) >= FloatsInteger(count); }
bool hasItem(int category, int id, int count) { return UserResourceManager::getInstance()->isUserResCmp(id, category, count); }

bool isAskedFor(DB::Quest::GoalType goal)
{
    const auto* guide = MissionController::getInstance()->getAcitveGuideData();
    return guide && int(guide->GoalType) == int(goal);
}

const DB::HeroDB::Record& hero(int id) { return *DB::table<DB::HeroDB>().find(id); }

std::vector<int> ownedHeroes()
{
    std::vector<int> ids;
    for (const auto* row : DB::table<DB::HeroDB>().getBasicList()) {
        if (hero(row->Id).isOwned()) ids.push_back(row->Id);
    }
    return ids;
}

FormationController::Lineup fightersOf(ModeType mode) { return FormationController::getInstance()->getLineup(mode, FormationType::Battle); }

bool gains(Person& me, void (*deed)(Person&))
{
    const auto belongings = [] {
        auto standing = desktop::clientStanding();
        for (const char* comesByItself : {"wood", "kcoin", "keys"}) standing.erase(comesByItself);
        return standing;
    };
    const auto before = belongings();
    deed(me);
    me.wait(0.5);
    return belongings() != before;
}

}  // namespace life
