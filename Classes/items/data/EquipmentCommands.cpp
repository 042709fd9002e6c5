// What is done with many pieces of equipment at once goes to the server as a command.

#include "engine/core/Format.h"
#include "items/data/AutoBuildup.h"
#include "items/data/KorvoItemController.h"
#include "items/data/RewardList.h"
#include "net/V2SM.h"
#include "ui/popups/PopupCreator.h"

using Self = KorvoItemController;

namespace {

constexpr int kAutoBuildupCommand = 12001;
constexpr int kExtractAllCommand = 12002;

/// Its data is one list, of elements in JSON.
void sendCommand(int command, std::string_view listName, const std::vector<std::string>& elements, Self::CodeDone done)
{
    std::string list;
    for (const std::string& element : elements) list += (list.empty() ? "" : ",") + element;
    const std::string data = engine::format(R"({"%s":[%s]})", listName, list);
    V2SM::getInstance()->sendCommand(command, data, std::move(done));
}

}  // namespace

void Self::addAutoBuildupMap(AutoBuildupKind kind, Item* item)
{
    Items& items = autoBuildupMap(kind)[item->EquipmentId];
    if (std::ranges::count(items, item->Id, &Item::Id) == 0) items.push_back(item);
}

void Self::dropFromAutoBuildupMaps(const Item* item)
{
    for (ItemsByKind* map : {&targets_, &materials_}) {
        for (auto& [kind, items] : *map) std::erase(items, item);
        std::erase_if(*map, [](const auto& entry) { return entry.second.empty(); });
    }
}

void Self::send12001(CodeDone done)
{
    std::vector<std::string> steps;
    for (const auto& [kind, targets] : targets_) {
        if (!materials_.contains(kind)) continue;
        for (const auto& step : AutoBuildup::steps(targets, materials_.at(kind)))
            steps.push_back(
                engine::format(R"({"TargetUserEquipmentId":%d,"ConsumeUserEquipmentId":%d,"UpCount":1})", step.targetId, step.materialId));
    }
    sendCommand(kAutoBuildupCommand, "UserEquipmentBuild", steps, std::move(done));
}

void Self::send12002(CodeDone done)
{
    std::vector<std::string> recordIds;
    for (const int recordId : extracted_) recordIds.push_back(std::to_string(recordId));
    sendCommand(kExtractAllCommand, "UserEquipmentIds", recordIds, std::move(done));
}

PopupRewardItem* Self::handle12002(RewardList rewards)
{
    rewards.sortDescending();
    return PopupCreator::createRewardPopup(rewards);
}
