#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "engine/core/Log.h"
#include "items/data/OwedRewards.h"
#include "items/data/UserResourceManager.h"

#include <set>

namespace DB {

/// The base of the tables of things that are only counted. The resource manager keeps the counts in their rows.
template <class Row>
class StockTable : public UnitData {
public:
    Row* find(int id) const { return rows_.find(id); }
    std::vector<Row*> all() { return rows_.all(); }

    void clear() override
    {
        for (const int category : std::exchange(categories_, {})) UserResourceManager::getInstance()->removeUserRes(category);
        rows_.clear();
    }

protected:
    void loadStock(const TSqliteConnection& connection, std::string_view sql, Columns<Row> columns, int category)
    {
        categories_.insert(category);
        readRows<Row>(connection, sql, columns, [&](Row&& row) {
            row.ItemCategory = category;
            if (Row* added = rows_.add(row)) return UserResourceManager::getInstance()->initUserRes(category, added);
            engine::log::warn("item %d has a second row", row.Id);
        });
    }

    /// Notifies nobody. Rewards that have yet to be shown are added when they are shown.
    void syncQuantity(const engine::json::Value& record, std::string_view idName)
    {
        Row* row = find(engine::json::getInt(record, idName));
        if (!row) return;
        row->Quantity = engine::json::getInt(record, "Quantity") - OwedRewards::sumOf(row->ItemCategory, row->Id).toInt();
    }

private:
    Rows<Row> rows_;
    std::set<int> categories_;
};

}  // namespace DB
