#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/Items.h"

namespace DB {

/// The name and the pictures of every item, whatever its category.
class ItemResourceDB : public UnitData {
public:
    static constexpr Type kType = ItemResource;

    ItemResourceDB();
    void clear() override { items_.clear(); }

    const Struct::ItemResData* find(int itemId, int category) const;  ///< never null: for an unknown item, a row that says so
    std::vector<Struct::ItemResData*> getItems(int category);

private:
    void load(const TSqliteConnection& connection) override;

    static constexpr std::int64_t key(int itemId, int category) { return std::int64_t(category) << 32 | std::uint32_t(itemId); }
    static std::int64_t keyOf(const Struct::ItemResData& item) { return key(item.Id, item.ItemCategory); }

    Rows<Struct::ItemResData, &ItemResourceDB::keyOf> items_;
};

}  // namespace DB
