#include "app/power_save/EcoModeController.h"

#include "app/Reset.h"
#include "items/data/KorvoItemController.h"

#include <algorithm>

namespace {

const ResetAtRestart reset(Reset::Application, [] { EcoModeController::getInstance()->resetEcoModeData(); });

}  // namespace

void EcoModeController::resetEcoModeData()
{
    data_.clear();
    rewardRecordIds_.clear();
}

void EcoModeController::addStageEquipmentRewardData(const DB::Struct::Item::UserData* item)
{
    if (item && std::ranges::count(rewardRecordIds_, item->Id) == 0) rewardRecordIds_.push_back(item->Id);
}

std::vector<DB::Struct::Item::UserData*> EcoModeController::getStageEquipmentRewardDataArray() const
{
    std::vector<DB::Struct::Item::UserData*> items;
    for (const int id : rewardRecordIds_) {
        if (auto* item = KorvoItemController::getInstance()->getUserData(ItemType::Equipment, id)) items.push_back(item);
    }
    return items;
}
