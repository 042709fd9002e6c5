#include "modes/dungeon/ModeDataManager.h"

#include "app/Reset.h"
#include "engine/core/Pending.h"
#include "foundation/VMHelper.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"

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

ValueList ModeDataManager::getModeRewardMaps() const
{
    ValueList maps;
    for (const Reward& reward : rewards_)
        maps.push_back(
            ValueMap{{"Id", reward.Id}, {"ItemCategory", reward.ItemCategory}, {"ItemId", reward.ItemId}, {"Quantity", reward.Quantity}});
    return maps;
}

void ModeDataManager::setModeReward(const json::Value& list)
{
    clearModeReward();
    for (const auto& entry : json::items(list)) {
        const GameServer::Reward reward(entry);
        addModeReward(reward.category, reward.itemId, reward.quantity, reward.id);
    }
}

void ModeDataManager::addModeReward(int category, int itemId, const std::string& quantity, int id)
{
    if (quantity.empty() || quantity == "0") return;
    if (itemId == 0) itemId = UserResourceManager::getUserResItemId(category);

    const auto same = std::ranges::find_if(
        rewards_, [&](const Reward& reward) { return reward.Id == id && reward.ItemId == itemId && reward.ItemCategory == category; });
    if (same == rewards_.end())
        rewards_.push_back({id, category, itemId, quantity});
    else
        same->Quantity = VMHelper::sum(same->Quantity, quantity);
}
