// Actions on many pieces of equipment at once go to the server as a command.

#include "engine/core/JsonText.h"
#include "items/data/AutoBuildup.h"
#include "items/data/KorvoItemController.h"
#include "items/data/RewardList.h"
#include "net/V2SM.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using Self = KorvoItemController;

namespace {

constexpr int kAutoBuildupCommand = 12001;
constexpr int kExtractAllCommand = 12002;

}  // namespace

void Self::addAutoBuildupMap(AutoBuildupKind kind, Item* item)
{
    Items& items = autoBuildupMap(kind)[item->EquipmentId];
    // Compares by Id, so adding a piece twice leaves one entry under its kind.
    if (std::ranges::count(items, item->Id, &Item::Id) == 0) items.push_back(item);
}

// EquipmentDB::remove calls this before it erases the piece, since the maps hold bare pointers
// that would otherwise dangle.
void Self::dropFromAutoBuildupMaps(const Item* item)
{
    for (ItemsByKind* map : {&targets_, &materials_}) {
        for (auto& [kind, items] : *map) std::erase(items, item);
        // Emptied kinds go in a second pass, as erasing map entries inside the range loop would
        // invalidate its iterator. No key with an empty list is left afterwards.
        std::erase_if(*map, [](const auto& entry) { return entry.second.empty(); });
    }
}

void Self::send12001(CodeDone done)
{
    std::vector<engine::json::Part> steps;
    for (const auto& [kind, targets] : targets_) {
        // A kind can have targets and no materials, and at() would throw for it below.
        if (!materials_.contains(kind)) continue;
        for (const auto& step : AutoBuildup::steps(targets, materials_.at(kind)))
            steps.push_back(engine::json::object(
                {{"TargetUserEquipmentId", step.targetId}, {"ConsumeUserEquipmentId", step.materialId}, {"UpCount", 1}}));
    }
    // Sent even when no step was found, with an empty list.
    V2SM::getInstance()->sendCommand(kAutoBuildupCommand, engine::json::object({{"UserEquipmentBuild", engine::json::list(steps)}}),
                                     std::move(done));
}

void Self::send12002(CodeDone done)
{
    const std::vector<engine::json::Part> recordIds(extracted_.begin(), extracted_.end());
    V2SM::getInstance()->sendCommand(kExtractAllCommand, engine::json::object({{"UserEquipmentIds", engine::json::list(recordIds)}}),
                                     std::move(done));
}

PopupRewardItem* Self::handle12002(RewardList rewards)
{
    rewards.sortDescending();
    return PopupCreator::createRewardPopup(rewards);
}
