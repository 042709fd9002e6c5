/*
 * Turns parts of a server answer into changes of the stored data, reward popups or amounts. The
 * functions share no state, and those that return a code let the caller pass it on as the result
 * of the request.
 */
#include "net/Answers.h"

#include "data/FindData.h"
#include "engine/core/Format.h"
#include "items/data/UserResourceManager.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace GameServer {

int syncObject(DB::UnitData::Type table, std::string_view operation, const json::Value& object)
{
    if (!object.IsObject()) return -1;
    // An empty object is a success with nothing to store, so syncData isn't called. syncList
    // treats an empty list as an error instead.
    return object.ObjectEmpty() ? 0 : FindData::syncData(table, operation, object);
}

int syncList(DB::UnitData::Type table, std::string_view operation, const json::Value& list)
{
    return list.Empty() ? -1 : FindData::syncData(table, operation, list);
}

int checkObject(const json::Value& object) { return object.IsObject() ? 0 : -1; }

int checkList(const json::Value& list) { return list.Empty() ? -1 : 0; }

int showRewards(const json::Value& list)
{
    PopupCreator::createRewardPopup(list);
    return 0;
}

int showRewardsWithBonuses(const json::Value& list)
{
    PopupCreator::createRewardPopup(list, {.showCollectBuffs = true});
    return 0;
}

void spendCosts(const json::Value& list)
{
    auto* resources = UserResourceManager::getInstance();
    for (const auto& entry : json::items(list)) {
        const auto cost = RewardList::read(entry);
        // Plain digits stay exact; a large number has only seven.
        const int exact = toInt(cost.Quantity);
        // "2500" reads as 2500 and prints the same again, so it is subtracted as an int.
        // "30000000000" fits no int and can't come back unchanged, so it goes through
        // FloatsInteger.
        if (toText(exact) == cost.Quantity) {
            resources->subUserRes(cost.ItemId, cost.ItemCategory, exact);
        } else {
            resources->subUserRes(cost.ItemId, cost.ItemCategory, FloatsInteger(cost.Quantity));
        }
    }
}

// The field with the id varies from list to list, so the caller names it; the category applies to
// the whole list.
void setOwnedCounts(const json::Value& list, std::string_view idName, int category)
{
    for (const auto& entry : json::items(list))
        UserResourceManager::getInstance()->syncRes(json::getInt(entry, idName), category, json::getInt(entry, "Quantity"));
}

std::string amountText(const json::Value& value, std::string_view name)
{
    const json::Value& found = json::member(value, name);
    // Numbers are read with 64 bits, so one beyond the range of an int keeps its digits.
    return found.IsNumber() ? toText(json::getInt64(value, name)) : json::getText(value, name);
}

FloatsInteger amount(const json::Value& value, std::string_view name) { return FloatsInteger(amountText(value, name)); }

}  // namespace GameServer
