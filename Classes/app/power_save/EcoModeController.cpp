#include "app/power_save/EcoModeController.h"

#include "app/Reset.h"
#include "items/data/KorvoItemController.h"

#include <algorithm>
#include <memory>

namespace {

std::unique_ptr<EcoModeController> instance;

const ResetAtRestart reset(Reset::Application, [] { EcoModeController::getInstance()->resetEcoModeData(); });

}  // namespace

EcoModeController* EcoModeController::getInstance()
{
    if (!instance) instance = std::make_unique<EcoModeController>();
    return instance.get();
}

void EcoModeController::deleteInstance() { instance.reset(); }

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
