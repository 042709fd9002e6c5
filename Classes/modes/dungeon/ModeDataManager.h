#pragma once

#include "engine/core/Json.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "modes/ModeType.h"
#include "modes/dungeon/ModeData.h"

#include <vector>

/// The dungeons' levels, which of them the player has chosen, and what the last result of any mode has paid.
class ModeDataManager : public Singleton<ModeDataManager> {
public:
    struct Reward {
        int Id = 0;  ///< of the new record, for equipment
        int ItemCategory = 0;
        int ItemId = 0;
        std::string Quantity;
    };

    const DB::Struct::Renew::DungeonFightData* getSelectedFight(ModeType mode) const;  ///< null when no level is chosen
    std::vector<DB::Struct::Renew::BossModeData*> getBossDungeonDataList(int dungeonType, int group) const;  ///< by rank
    void spendTreasureTicket();

    // Whoever shows the rewards grants them.
    const std::vector<Reward>& getModeReward() const { return rewards_; }
    engine::ValueList getModeRewardMaps() const;  ///< as the reward popup takes them
    void setModeReward(const engine::json::Value& list);
    void addModeReward(int category, int itemId, const std::string& quantity, int id);
    void clearModeReward() { rewards_.clear(); }

    void dailyReset() { *this = {}; }

private:
    std::vector<Reward> rewards_;
};
