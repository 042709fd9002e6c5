/*
 * Collects rewards from JSON objects, value maps or other lists. Each way in ends at the same
 * add(), which completes the ids of basic resources, skips missing amounts and merges equal
 * entries. Quantities remain text throughout.
 */
#include "items/data/RewardList.h"

#include "foundation/VMHelper.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"

#include <algorithm>

using namespace engine;

RewardList::Entry RewardList::read(const json::Value& object)
{
    // "RecordId" is the fallback for an object without "Id".
    return {json::getInt(object, "Id", json::getInt(object, "RecordId")), json::getInt(object, "ItemCategory"),
            json::getInt(object, "ItemId"), GameServer::amountText(object, "Quantity")};
}

RewardList::RewardList(const json::Value& list)
{
    for (const auto& object : json::items(list)) {
        const Entry entry = read(object);
        add(entry.ItemCategory, entry.ItemId, entry.Quantity, entry.Id);
    }
}

RewardList::RewardList(const ValueList& maps)
{
    for (const Value& value : maps) {
        const ValueMap& map = value.getMap();
        // The number serves as the default for the text, so a map without a quantity yields "0"
        // and is skipped by add().
        const std::string number = std::to_string(VMHelper::getInt(map, "Quantity", 0));
        add(VMHelper::getInt(map, "ItemCategory", 0), VMHelper::getInt(map, "ItemId", 0), VMHelper::getString(map, "Quantity", number),
            VMHelper::getInt(map, "Id", 0));
    }
}

void RewardList::add(int category, int itemId, const std::string& quantity, int recordId)
{
    if (quantity.empty() || quantity == "0") return;
    // Both ids are completed before the comparison; otherwise one resource could fill two entries.
    if (category == ItemCategory::None) category = UserResourceManager::getBasicItemCategory(itemId);
    if (itemId == 0) itemId = UserResourceManager::getUserResItemId(category);

    for (Entry& entry : entries_) {
        // The record counts too, so two new pieces of the same equipment stay apart.
        if (entry.Id != recordId || entry.ItemCategory != category || entry.ItemId != itemId) continue;
        entry.Quantity = VMHelper::sum(entry.Quantity, quantity);
        return;
    }
    entries_.push_back({recordId, category, itemId, quantity});
}

void RewardList::add(const RewardList& rewards)
{
    for (const Entry& entry : rewards.entries_) add(entry.ItemCategory, entry.ItemId, entry.Quantity, entry.Id);
}

void RewardList::sortDescending()
{
    // The stable sort keeps records of the same item in their order of arrival.
    std::ranges::stable_sort(entries_, std::greater(), [](const Entry& entry) { return std::pair(entry.ItemCategory, entry.ItemId); });
}
