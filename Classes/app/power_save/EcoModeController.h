#pragma once

#include "engine/core/Value.h"
#include "foundation/Manager.h"

#include <vector>

namespace DB::Struct::Item {
struct UserData;
}

/// What power-save mode remembers from one scene to the next. The mode is on while there is data.
class EcoModeController : public Manager<EcoModeController> {
public:
    engine::ValueMap getEcoModeData() const { return data_; }
    void setEcoModeData(const engine::ValueMap& data) { data_ = data; }
    void resetEcoModeData();
    bool isOn() const { return !data_.empty(); }

    // Equipment gained while the mode is on.
    void addStageEquipmentRewardData(const DB::Struct::Item::UserData* item);
    std::vector<DB::Struct::Item::UserData*> getStageEquipmentRewardDataArray() const;  ///< the pieces that the player still owns

    void init() { resetEcoModeData(); }
    void reset() {}

private:
    engine::ValueMap data_;
    std::vector<int> rewardRecordIds_;
};
