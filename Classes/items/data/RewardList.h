#pragma once

#include "engine/core/Json.h"
#include "engine/core/Value.h"

#include <string>
#include <vector>

namespace DB::Struct::Client {

/// One entry of a reward list.
struct RewardData {
    int Id = 0;  ///< of the new record, for equipment
    int ItemCategory = 0;
    int ItemId = 0;
    std::string Quantity = {};  ///< plain digits, or a large number
};

}  // namespace DB::Struct::Client

/// Rewards on their way to the player, in their order of arrival. Equal entries are added up, and entries without a quantity are left out.
class RewardList {
public:
    using Entry = DB::Struct::Client::RewardData;

    RewardList() = default;
    RewardList(const engine::json::Value& list);  ///< objects with "ItemCategory", "ItemId", "Quantity" and perhaps "Id"
    RewardList(const engine::ValueList& maps);    ///< the same as maps
    static Entry read(const engine::json::Value& object);

    /// For a basic resource, either the category or the item id is enough.
    void add(int category, int itemId, const std::string& quantity, int recordId = 0);
    void add(const RewardList& rewards);
    void clear() { entries_.clear(); }
    void sortDescending();  ///< by category, then by item id

    bool empty() const { return entries_.empty(); }
    const std::vector<Entry>& entries() const& { return entries_; }
    std::vector<Entry> entries() && { return std::move(entries_); }  // for (const auto& reward : RewardList(list).entries())

private:
    std::vector<Entry> entries_;
};
