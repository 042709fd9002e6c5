#include "modes/dungeon/ModeDataManager.h"

#include "app/Reset.h"
#include "engine/core/Pending.h"

using namespace engine;
using namespace DB::Struct::Renew;

namespace {

const ResetAtRestart resetAtRestart(Reset::Managers, [] { ModeDataManager::getInstance()->dailyReset(); });

}  // namespace

const DungeonFightData* ModeDataManager::getSelectedFight(ModeType) const
{
    PENDING("the dungeons' levels");
    return nullptr;
}

std::vector<BossModeData*> ModeDataManager::getBossDungeonDataList(int, int) const
{
    PENDING("the dungeons' levels");
    return {};
}

void ModeDataManager::spendTreasureTicket() { PENDING("the treasure dungeon: one ticket less in every level, down to 0"); }

void ModeDataManager::setModeReward(const json::Value& list)
{
    rewards_.clear();
    rewards_.add(list);
}

void ModeDataManager::setSelectedFight(ModeType, const DB::Struct::Renew::DungeonFightData*) { PENDING("the dungeons' levels"); }

int ModeDataManager::getSelectedDailyDungeonId() const
{
    PENDING("the daily dungeons' levels");
    return 0;
}
