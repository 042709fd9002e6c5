#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/ItemData.h"
#include "items/data/Payment.h"
#include "smith/craft/CraftData.h"

namespace DB {

/// The blacksmith's levels and prices, the player's level, and the pieces of the last craft.
class CraftDB : public UnitData {
public:
    static constexpr Type kType = Craft;
    using Record = Struct::Craft::UserData;
    using Kinds = std::vector<const Struct::Item::BasicData*>;

    CraftDB();
    void clear() override;

    Record* find(int craftType) const { return records_.find(craftType); }
    Struct::Craft::TicketData* getTicketData(int craftType) const { return tickets_.find(craftType); }

    // The player pays by choosing an item: the ticket, a separate cost, or any of the shared ones.
    std::vector<Struct::Craft::CostData*> getSelectedCostList(int craftType, int itemId) const;  ///< empty for the ticket
    Price getPrice(int craftType, int itemId, int count) const;

    /// Pays and sends the request. The callback gets the record once the pieces are made, or null on failure.
    void craftCreate(int craftType, int itemId, int count, engine::Callback<void(Record*)> done);
    Kinds getCreateItemList() const;  ///< in the answer's order

    void syncRecord(const engine::json::Value& object);
    void syncCreateItems(const engine::json::Value& list);

private:
    void load(const TSqliteConnection& connection) override;
    void link(Record& record);

    Rows<Struct::Craft::CostData> costs_;
    Rows<Struct::Craft::LevelData> levels_;
    Rows<Struct::Craft::UpgradeData> upgrades_;
    Rows<Struct::Craft::TicketData> tickets_;
    Rows<Record, &Record::CraftType> records_;
    std::vector<int> createdIds_;
};

}  // namespace DB
