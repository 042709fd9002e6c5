#pragma once

#include "data/UnitData.h"
#include "engine/core/Json.h"
#include "foundation/FloatsInteger.h"
#include "items/data/RewardList.h"

#include <string>
#include <string_view>

/// What most requests do with an answer. The results are result codes: 0, or -1 for an answer with unexpected content.
namespace GameServer {

int syncObject(DB::UnitData::Type table, std::string_view operation, const engine::json::Value& object);  ///< an empty one changes nothing
int syncList(DB::UnitData::Type table, std::string_view operation, const engine::json::Value& list);      ///< must not be empty
int checkObject(const engine::json::Value& object);
int checkList(const engine::json::Value& list);               ///< must not be empty
int showRewards(const engine::json::Value& list);             ///< in the common popup, if there are any
int showRewardsWithBonuses(const engine::json::Value& list);  ///< followed by the bonuses that have raised them

void spendCosts(const engine::json::Value& list);  ///< what the server has already taken from the purse

/// Sets how much the player owns of each item in the list.
void setOwnedCounts(const engine::json::Value& list, std::string_view idName, int category);

/// Amounts arrive as large-number texts or as plain numbers.
std::string amountText(const engine::json::Value& value, std::string_view name);  ///< empty if there is none
FloatsInteger amount(const engine::json::Value& value, std::string_view name);

}  // namespace GameServer
