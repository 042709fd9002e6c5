/*
 * Stores in the player's "Buffs" when each level of a timed buff ends, and works out which level
 * applies now. endOf combines the stored time with the free weekday buffs, and both addTime and
 * activeBuff rely on it. Owned buff items are turned into time by startBuffItems, which the list
 * of timed buffs calls first so that their time is already included.
 */
#include "server/Buffs.h"
#include "server/Content.h"
#include "server/Staff.h"

namespace server {
namespace {

struct WeekdayBuff {
    int weekday;  ///< from 0 for Sunday, in UTC; by the server's clock, it begins at eight
    int buffId;
};

constexpr WeekdayBuff kWeekdayBuffs[] = {{5, 101}, {6, 301}, {0, 1001}, {1, 201}};

/// When a level ends, including the time of all higher levels.
std::int64_t endOf(const Call& call, const Json& buff)
{
    constexpr int kThursday = 4;  // the first day of 1970
    const std::int64_t id = buff.numberAt("Id");
    const std::int64_t end = call.player.get("Buffs").get(id).number();
    const std::int64_t day = call.now() / kDay;
    for (const WeekdayBuff& free : kWeekdayBuffs) {
        // Adding 4 makes Sunday 0: day 3 of 1970 gives 7 % 7 = 0. The free buff lasts until the
        // next midnight in UTC, unless the stored time ends later.
        if (free.buffId == id && free.weekday == (day + kThursday) % 7) return std::max(end, (day + 1) * kDay);
    }
    return end;
}

// The rows come in table order, not sorted by level, so callers compare the levels themselves.
std::vector<const Json*> levelsOf(std::int64_t type)
{
    std::vector<const Json*> levels;
    for (const Json& buff : contentRows("tb_function_type")) {
        if (buff.numberAt("FunctionType") == type) levels.push_back(&buff);
    }
    return levels;
}

/// The new time begins when the higher levels end, and delays the rest of the lower ones.
void addTime(Call& call, std::int64_t type, std::int64_t level, std::int64_t seconds)
{
    // The start is settled before anything is written, because the second loop changes the very
    // times that endOf reads. Say level 2 ends at 100 and level 1 at 160. Another 50 for level 2
    // starts at 100, so level 2 ends at 150 and level 1 at 210, which still leaves level 1 its 60.
    std::int64_t start = call.now();
    for (const Json* buff : levelsOf(type)) {
        if (buff->numberAt("FunctionLevel") >= level) start = std::max(start, endOf(call, *buff));
    }
    for (const Json* buff : levelsOf(type)) {
        const std::int64_t each = buff->numberAt("FunctionLevel");
        const std::int64_t end = endOf(call, *buff);
        // Higher levels keep their time, and lower ones that end by the start have no rest to
        // delay.
        if (each != level && (each > level || end <= start)) continue;
        Json& kept = call.player["Buffs"][buff->numberAt("Id")];
        // Must come before the new end is stored, since a stored end in the past is what shows
        // that the buff begins anew.
        if (kept.number() <= call.now()) call.player["BuffsBegun"][buff->numberAt("Id")] = call.now();
        kept = std::max(start, end) + seconds;
    }
}

const PlayerData timedBuffs(10080, [](Call& call) {
    startBuffItems(call);
    Json list = Json::list();
    for (const auto& [id, end] : call.player.get("Buffs").members()) {
        const Json& buff = contentRow("tb_function_type", "Id", std::stoll(id));
        list.add({{"FunctionType", buff.get("FunctionType")},
                  {"FunctionLevel", buff.get("FunctionLevel")},
                  {"ExpireTime", timeText(end.number())}});
    }
    return list;
});

const PlayerData weekdayBuffs(10133, [](Call&) {
    return listOf(kWeekdayBuffs, [](const WeekdayBuff& free) { return Json{{"ExcuteDay", free.weekday}, {"BuffId", free.buffId}}; });
});

/// add_buff,TYPE,LEVEL,MINUTES
const StaffCommand addBuff("add_buff", {10080}, [](Call& call, const Words& words) {
    addTime(call, words.number(0), words.number(1, 1), 60 * words.number(2, 60));
});

}  // namespace

void startBuffItems(Call& call)
{
    const Json items = ownedItems(call.player, FunctionBuff);
    for (const auto& [id, count] : items.members()) {
        if (count.real() <= 0) continue;
        const Json& item = contentRow("tb_item_function", "Id", std::stoll(id));
        // All items of a kind are used in one go: 3 items of 30 minutes add 60 * 30 * 3 = 5400
        // seconds.
        addTime(call, item.numberAt("FunctionType"), item.numberAt("FunctionLevel"),
                60 * item.numberAt("DurationTime") * std::int64_t(count.real()));
        // Emptying the stock keeps the next call from adding the same time again.
        setOwned(call.player, FunctionBuff, std::stoll(id), 0);
    }
}

double activeBuff(const Call& call, int functionType)
{
    const Json* best = nullptr;
    for (const Json* buff : levelsOf(functionType)) {
        // A buff that ends at this very second no longer counts. Without a running level the
        // result is 0.
        if (endOf(call, *buff) > call.now() && (!best || buff->numberAt("FunctionLevel") > best->numberAt("FunctionLevel"))) best = buff;
    }
    return best ? best->get("FunctionDetails").real() : 0;
}

}  // namespace server
