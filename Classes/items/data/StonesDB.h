#pragma once

#include "items/data/StockTable.h"

namespace DB {

namespace Struct {

struct UserStoneData : OwnedItem {
    int Grade = 0;
    std::string Name;
    std::string Icon;
    std::string InboxIcon;
};

}  // namespace Struct

/// The blacksmith's stones, and relic stones.
class StonesDB : public StockTable<Struct::UserStoneData> {
public:
    static constexpr Type kType = Stones;

    StonesDB();

private:
    void load(const TSqliteConnection& connection) override;
    void syncStone(const engine::json::Value& record) { syncQuantity(record, "ItemStoneId"); }
    void syncRelicStone(const engine::json::Value& record) { syncQuantity(record, "ItemStoneRelicId"); }
};

}  // namespace DB
