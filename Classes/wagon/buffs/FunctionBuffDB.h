#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "wagon/buffs/FunctionBuffData.h"

#include <map>

namespace DB {

/// The function buffs, the items that grant them, and when the player's buffs end. FunctionBuffController knows which are in force.
class FunctionBuffDB : public UnitData {
public:
    static constexpr Type kType = FunctionBuff;

    FunctionBuffDB();
    void clear() override;

    Struct::FunctionBuffData* findBuff(int type, int level);
    Struct::FunctionData* findItem(int itemId) const { return items_.find(itemId); }
    void beginWeekday();                            ///< its free buffs last as long as it does
    bool isFreeToday(int itemId);                   ///< the item's time would begin when the day ends
    int addFunctionData(int itemId, int quantity);  ///< the player has gained buff items; -1 for an unknown one

private:
    void load(const TSqliteConnection& connection) override;
    std::vector<Struct::FunctionBuffData*> getBuffs() { return buffs_.all(); }
    std::vector<Struct::FunctionData*> getItems() { return items_.all(); }
    void syncTimedBuffs(const engine::json::Value& list);
    void syncWeekdayBuffs(const engine::json::Value& list);
    std::vector<Struct::FunctionBuffData*> freeToday();

    Rows<Struct::FunctionBuffData> buffs_;
    Rows<Struct::FunctionData> items_;
    std::multimap<int, int> weekdayBuffs_;  ///< ids of the free ones, by weekday
};

}  // namespace DB
