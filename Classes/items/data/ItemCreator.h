#pragma once

#include "events/missions/Goals.h"
#include "foundation/FloatsInteger.h"
#include "items/data/RewardList.h"

/// Does on the device what the server has done: gives the player a reward of any kind. No income bonus comes on top.
/// The reward popup calls it for what it shows.
class ItemCreator {
public:
    /// Equipment needs the id of its new record.
    static void createItem(int category, int itemId, const std::string& quantity, int recordId = 0);
    static void createItem(int category, int itemId, int quantity, int recordId = 0);
    static void createItem(const RewardList::Entry& reward);
    static void createItem(const RewardList& rewards);
    static void createItemByJsonArr(const engine::json::Value& rewards);

    static void updateGoalType(int category, FloatsInteger amount);  ///< tells quests and missions of a gain that they count
    static int owedTo(GoalType goal);                                ///< what rewards that the player has yet to receive will add to it
};
