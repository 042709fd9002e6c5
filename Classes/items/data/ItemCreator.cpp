/*
 * Hands a reward to the table or resource store that its category belongs to. The overloads for
 * numbers, entries, lists and JSON all end in the one that takes the quantity as text, which
 * parses it and picks the destination. Categories without a case of their own become resources,
 * and those also report progress to goals. One table links categories and goals, and is read in
 * both directions.
 */
#include "items/data/ItemCreator.h"

#include "data/DataHelper.h"
#include "data/FindData.h"
#include "engine/core/Log.h"
#include "items/data/EquipmentDB.h"
#include "items/data/OwedRewards.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"

using DB::UnitData;
using namespace engine;

namespace {

constexpr struct {
    int category;
    GoalType goal;
} kGoals[] = {
    {ItemCategory::DungeonKey, GoalType::KeysGained}, {ItemCategory::LevelStone, GoalType::LevelStonesGained},
    {ItemCategory::KCoin, GoalType::KCoinGained},     {ItemCategory::RelicStone, GoalType::RelicStonesGained},
    {ItemCategory::Skin, GoalType::SkinsGained},
};

// Checks the characters, not the form: "1.5E+10" passes, while "-5" and "3e4" fail because the
// minus and the lower-case e aren't in the set.
bool isNumber(std::string_view quantity) { return quantity.find_first_not_of("0123456789.E+") == quantity.npos; }

void createResource(int category, int itemId, int count, FloatsInteger amount)
{
    auto* resources = UserResourceManager::getInstance();
    // Only categories with a resource item id report a goal here.
    if (UserResourceManager::getUserResItemId(category) != 0) ItemCreator::updateGoalType(category, amount);
    // Large resources keep the full FloatsInteger; the others are added as an int.
    if (UserResourceManager::isLarge(category)) return resources->addUserRes(itemId, category, amount);
    resources->addUserRes(itemId, category, count);
}

}  // namespace

void ItemCreator::createItem(int category, int itemId, const std::string& quantity, int recordId)
{
    if (!isNumber(quantity)) return log::warn("item %d has the invalid quantity \"%s\"", itemId, quantity);

    const FloatsInteger amount(quantity);
    const int count = VMHelper::isFloatsInteger(quantity) ? amount.toInt() : VMHelper::stoi(quantity);
    ValueMap grant{{"Id", itemId}, {"Quantity", count}};
    const auto set = [&](UnitData::Type table, std::string_view operation) {
        DB::DataHelper::getInstance()->getUnitData(table)->setData(operation, grant);
    };

    switch (category) {
        case ItemCategory::None:
            return;
        case ItemCategory::Hero:
            return FindData::callbackData(UnitData::Hero, "HeroAdd", grant);
        case ItemCategory::HeroStone:
            return FindData::callbackData(UnitData::Hero, "AddHeroStone", grant);
        case ItemCategory::FunctionBuff:
            return set(UnitData::FunctionBuff, "AddFunctionData");
        case ItemCategory::Skin:
            return set(UnitData::Skin, "AddItemSkin");
        case ItemCategory::Equipment:
            // Pieces are keyed by record id, so equipment without one is ignored. itemAdd refuses
            // an id that is already held, so a repeated reward adds no second piece.
            if (recordId != 0) DB::table<DB::EquipmentDB>().itemAdd(recordId, itemId);
            return;
        default:
            return createResource(category, itemId, count, amount);
    }
}

void ItemCreator::createItem(int category, int itemId, int quantity, int recordId)
{
    // A negative number becomes text with a minus, which isNumber rejects, so it ends in the
    // warning.
    createItem(category, itemId, std::to_string(quantity), recordId);
}

void ItemCreator::createItem(const RewardList::Entry& reward)
{
    // The entry's Id serves as the record id that equipment needs.
    createItem(reward.ItemCategory, reward.ItemId, reward.Quantity, reward.Id);
}

void ItemCreator::createItem(const RewardList& rewards)
{
    for (const auto& reward : rewards.entries()) createItem(reward);
}

void ItemCreator::createItemByJsonArr(const json::Value& rewards)
{
    for (const auto& object : json::items(rewards)) createItem(RewardList::read(object));
}

void ItemCreator::updateGoalType(int category, FloatsInteger amount)
{
    for (const auto& counted : kGoals) {
        if (counted.category == category) reportGoal(counted.goal, amount.toInt());
    }
}

int ItemCreator::owedTo(GoalType goal)
{
    // Reads the table backwards, from goal to category, and takes the first match, so a goal with
    // two rows would count only one category. A goal without a row is owed 0.
    const auto* counted = std::ranges::find(kGoals, goal, [](const auto& each) { return each.goal; });
    if (counted == std::end(kGoals)) return 0;
    return OwedRewards::sumOf(counted->category, UserResourceManager::getUserResItemId(counted->category)).toInt();
}
