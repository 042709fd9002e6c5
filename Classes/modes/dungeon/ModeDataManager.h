#pragma once

#include "foundation/Singleton.h"
#include "items/data/RewardList.h"
#include "modes/ModeType.h"
#include "modes/dungeon/ModeData.h"

#include <vector>

/// The dungeons' levels, which of them the player has chosen, and what the last result of any mode has paid.
class ModeDataManager : public Singleton<ModeDataManager> {
public:
    const DB::Struct::Renew::DungeonFightData* getSelectedFight(ModeType mode) const;  ///< null when no level is chosen
    std::vector<DB::Struct::Renew::BossModeData*> getBossDungeonDataList(int dungeonType, int group) const;  ///< by rank
    void setSelectedFight(ModeType mode, const DB::Struct::Renew::DungeonFightData* level);
    int getSelectedDailyDungeonId() const;  ///< of the chosen daily level; 0 without one
    void spendTreasureTicket();

    // Whoever shows the rewards grants them.
    const RewardList& getModeReward() const { return rewards_; }
    engine::ValueList getModeRewardMaps() const { return rewards_.toMaps(); }
    void setModeReward(const engine::json::Value& list);
    void addModeReward(int category, int itemId, const std::string& quantity, int id) { rewards_.add(category, itemId, quantity, id); }
    void clearModeReward() { rewards_.clear(); }

    void dailyReset() { *this = {}; }

private:
    RewardList rewards_;
};
