/*
 * Holds the buff rows and the items that grant them, and turns gained items, synced lists and the
 * weekday's free buffs into end times. load() gives FunctionBuffController the address of each
 * buff row, so both work on the same objects. The levels of a type run one after another, highest
 * first, and an ExpireTime therefore includes the wait for higher levels. Code that changes end
 * times must finish with checkActiveDatas(), or the controller may go on with its earlier result.
 */
#include "wagon/buffs/FunctionBuffDB.h"

#include "app/Renewal.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "items/data/Items.h"
#include "items/data/OwedRewards.h"
#include "wagon/buffs/FunctionBuffController.h"

#include <algorithm>
#include <set>

namespace DB {

using namespace engine;
using Struct::FunctionBuffData;
using Struct::FunctionData;

namespace {

constexpr Column<FunctionBuffData> kBuffColumns[] = {
    {"Id", &FunctionBuffData::Id},
    {"FunctionType", &FunctionBuffData::FunctionType},
    {"FunctionLevel", &FunctionBuffData::FunctionLevel},
    {"Sorting", &FunctionBuffData::Sorting},
    {"FunctionDetails", &FunctionBuffData::FunctionDetails},
    {"FunctionName", &FunctionBuffData::FunctionName},
    {"FunctionIcon", &FunctionBuffData::FunctionIcon},
    {"DetailsText", &FunctionBuffData::DetailsText},
};

constexpr Column<FunctionData> kItemColumns[] = {
    {"Id", &FunctionData::Id},
    {"FunctionType", &FunctionData::FunctionType},
    {"FunctionLevel", &FunctionData::FunctionLevel},
    {"DurationTime", &FunctionData::DurationTime},
};

constexpr std::int64_t kDay = 86400;

/// In UTC; Sunday is 0.
int weekdayOf(std::int64_t time)
{
    constexpr int kThursday = 4;  // the first day of 1970
    // Time 0 gives 4, a Thursday; three days later (3 + 4) % 7 is 0, a Sunday.
    return int((time / kDay + kThursday) % 7);
}

// It may run many times a day: buffs that already last to the day's end are skipped.
const RenewAt weekday(Turn::Hour, [] { table<FunctionBuffDB>().beginWeekday(); });

}  // namespace

FunctionBuffDB::FunctionBuffDB()
{
    add<Op::GetList>("GetFunctionBuffList", &FunctionBuffDB::getBuffs);
    add<Op::GetList>("GetFunctionList", &FunctionBuffDB::getItems);
    // This and GetBuffData are one lookup under different argument names.
    add<Op::GetData>("GetFunctionBuffData", &FunctionBuffDB::findBuff, "FunctionType", "FunctionLevel");
    add<Op::GetData>("GetBuffData", &FunctionBuffDB::findBuff, "BuffType", "BuffLv");
    add<Op::GetData>("GetFunctionData", &FunctionBuffDB::findItem, "Id");
    add<Op::SetMap>("AddFunctionData", &FunctionBuffDB::addFunctionData, "Id", "Quantity");
    add<Op::Sync>("SyncFunctoinBuffList", &FunctionBuffDB::syncTimedBuffs);
    add<Op::Sync>("SyncEventBuffList", &FunctionBuffDB::syncWeekdayBuffs);
}

void FunctionBuffDB::load(const TSqliteConnection& connection)
{
    buffs_.load(connection, "SELECT * FROM tb_function_type", kBuffColumns);
    items_.load(connection, "SELECT * FROM tb_item_function", kItemColumns);
    // The controller keeps these pointers, so the rows must stay in place until clear().
    for (auto& buff : buffs_) FunctionBuffController::getInstance()->addData(&buff);
}

void FunctionBuffDB::clear()
{
    FunctionBuffController::getInstance()->dailyReset();  // it points at the rows
    buffs_.clear();
    items_.clear();
    weekdayBuffs_.clear();
}

FunctionBuffData* FunctionBuffDB::findBuff(int type, int level)
{
    return buffs_.findBy([](const FunctionBuffData& buff) { return std::pair(buff.FunctionType, buff.FunctionLevel); },
                         std::pair(type, level));
}

// The new time starts after the higher levels have ended, and delays the lower ones.
int FunctionBuffDB::addFunctionData(int itemId, int quantity)
{
    const FunctionData* item = findItem(itemId);
    if (!item) return -1;
    FunctionBuffData* granted = findBuff(item->FunctionType, item->FunctionLevel);
    // The item is known but has no buff row, so nothing is granted and the result is still 0.
    if (!granted) return 0;

    const auto levels = buffs_.where([&](const FunctionBuffData& buff) { return buff.FunctionType == item->FunctionType; });
    std::int64_t start = TimeManager::getInstance()->getTimeStamp();
    for (const auto* buff : levels) {
        // The granted level counts too, so its new time is added to what it has left. Example: at
        // 1000, level 2 ends at 1600 and level 1 at 2200. Ten minutes of level 2 start at 1600, so
        // level 2 ends at 2200 and level 1 at 2800.
        if (buff->FunctionLevel >= granted->FunctionLevel) start = std::max(start, buff->ExpireTime);
    }
    // Minutes to seconds, widened first so that a large quantity can't overflow an int.
    const std::int64_t seconds = std::int64_t(quantity) * item->DurationTime * 60;
    for (auto* buff : levels) {
        // A lower level that ends by the start has no time of its own left to delay.
        if (buff->FunctionLevel < granted->FunctionLevel && buff->ExpireTime > start) buff->ExpireTime += seconds;
    }
    granted->ExpireTime = start + seconds;
    FunctionBuffController::getInstance()->checkActiveDatas();
    return 0;
}

void FunctionBuffDB::syncTimedBuffs(const json::Value& list)
{
    // The list already includes the time of rewards that are yet to be shown. Granting it then would count it twice.
    std::set<int> owedTypes;
    for (const FunctionData& item : items_) {
        // The whole type is held back, not one level, because the later grant also moves the
        // levels below it.
        if (!OwedRewards::sumOf(ItemCategory::FunctionBuff, item.Id).isZero()) owedTypes.insert(item.FunctionType);
    }
    for (const auto& entry : json::items(list)) {
        auto* buff = findBuff(json::getInt(entry, "FunctionType"), json::getInt(entry, "FunctionLevel"));
        if (buff && !owedTypes.contains(buff->FunctionType))
            buff->ExpireTime = TimeManager::getInstance()->getTimeStamp(json::getText(entry, "ExpireTime"));
    }
    // Comes after the list, whose times may end before the day does and would overwrite the free
    // ones.
    beginWeekday();
    // Needed even after beginWeekday(), which reports nothing when it extends no buff.
    FunctionBuffController::getInstance()->checkActiveDatas();
}

void FunctionBuffDB::syncWeekdayBuffs(const json::Value& list)
{
    weekdayBuffs_.clear();
    // One weekday can have several buffs, hence the multimap.
    for (const auto& entry : json::items(list)) weekdayBuffs_.emplace(json::getInt(entry, "ExcuteDay"), json::getInt(entry, "BuffId"));
    beginWeekday();
}

std::vector<FunctionBuffData*> FunctionBuffDB::freeToday()
{
    std::vector<FunctionBuffData*> free;
    const auto [first, last] = weekdayBuffs_.equal_range(weekdayOf(TimeManager::getInstance()->getTimeStamp()));
    for (const auto& [day, id] : std::ranges::subrange(first, last)) {
        // An id without a row is passed over.
        if (auto* buff = buffs_.find(id)) free.push_back(buff);
    }
    return free;
}

bool FunctionBuffDB::isFreeToday(int itemId)
{
    const FunctionData* item = findItem(itemId);
    return item && std::ranges::any_of(freeToday(), [&](const FunctionBuffData* buff) {
               // A free level 2 covers items of levels 1 and 2, but not of level 3.
               return buff->FunctionType == item->FunctionType && buff->FunctionLevel >= item->FunctionLevel;
           });
}

void FunctionBuffDB::beginWeekday()
{
    // The next midnight in UTC: for 90000 it is (1 + 1) * 86400 = 172800.
    const auto end = (TimeManager::getInstance()->getTimeStamp() / kDay + 1) * kDay;
    for (FunctionBuffData* buff : freeToday()) {
        // Time is only ever added, so a buff bought for longer keeps its later end.
        if (buff->ExpireTime >= end) continue;
        buff->ExpireTime = end;
        FunctionBuffController::getInstance()->checkActiveDatas();
    }
}

}  // namespace DB
