#pragma once

#include "events/missions/Goals.h"
#include "foundation/FloatsInteger.h"
#include "items/data/RewardList.h"

/// Does on the device what the server has already done: gives the player a reward of any kind, without an income bonus.
/// The reward popup calls it for the rewards it shows.
class ItemCreator {
public:
    /// Equipment needs its new record's id.
    static void createItem(int category, int itemId, const std::string& quantity, int recordId = 0);
    static void createItem(int category, int itemId, int quantity, int recordId = 0);
    static void createItem(const RewardList::Entry& reward);
    static void createItem(const RewardList& rewards);
    static void createItemByJsonArr(const engine::json::Value& rewards);

    static void updateGoalType(int category, FloatsInteger amount);  ///< tells quests and missions about a gain that they count
    static int owedTo(GoalType goal);  ///< how much the rewards that the player has yet to receive will add to it
};
