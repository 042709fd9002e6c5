#pragma once

#include "items/data/StockTable.h"

namespace DB {

namespace Struct {

struct GoodsData : OwnedItem {
    std::string Name;
    std::string Icon;
    std::string InboxIcon;
    std::string DetailsText;
    std::string Etc;
};

}  // namespace Struct

/// Goods, packages and bags of gold. No two of them share an id.
class GoodsDB : public StockTable<Struct::GoodsData> {
public:
    static constexpr Type kType = Goods;

    GoodsDB();

private:
    void load(const TSqliteConnection& connection) override;
    void syncGoods(const engine::json::Value& record) { syncQuantity(record, "ItemGoodsId"); }
};

}  // namespace DB
