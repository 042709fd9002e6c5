#include "partner/DBStructActivity.h"

#include "app/Reset.h"
#include "engine/core/Format.h"
#include "engine/scene/Events.h"
#include "items/data/RewardTriple.h"

#include <algorithm>

using namespace engine;
using namespace DB::Struct;

namespace {

using Entry = const json::Value&;

// Each takes only a value of the right type, and otherwise leaves the field as it is.
void take(Entry value, int& field);
void take(Entry value, std::int64_t& field);
void take(Entry value, Client::RewardData& reward);
void take(Entry value, HundredDrawLog& roll);

template <class T>
void take(Entry value, std::vector<T>& list)
{
    if (!value.IsArray()) return;
    list.clear();
    for (Entry item : json::items(value)) take(item, list.emplace_back());
}

/// Takes pairs of a member's name and its field.
void read(Entry) {}
template <class Field, class... More>
void read(Entry object, const char* name, Field& field, More&&... more)
{
    take(json::member(object, name), field);
    read(object, more...);
}

void take(Entry value, int& field) { field = value.IsInt() ? value.GetInt() : field; }
void take(Entry value, std::int64_t& field) { field = value.IsInt64() ? value.GetInt64() : field; }
void take(Entry value, HundredDrawLog& roll)
{
    read(value, "Index", roll.Index, "ShowHeroId", roll.ShowHeroId, "HeroIdList", roll.HeroIdList);
}

void take(Entry value, Client::RewardData& reward) { reward = readRewardTriple(value); }

template <class Row, class Fill, class Key = int Row::*>
void replace(std::vector<Row>& table, Entry list, Fill fill, Key order = &Row::Id)
{
    table.clear();
    for (Entry entry : json::items(list)) {
        read(entry, "Id", table.emplace_back().Id);
        fill(entry, table.back());
    }
    std::ranges::stable_sort(table, {}, order);
}

void readTask(Entry entry, BaseActivityBlockAdventure& task)
{
    read(entry, "GoalType", task.GoalType, "Condition", task.Condition, "Reward", task.Reward);
}

template <class Record, class Fill>
void update(std::optional<Record>& record, Entry list, const char* event, Fill fill)
{
    if (json::items(list).empty()) return;
    fill(json::items(list)[0], record ? *record : record.emplace());
    Events::send(event);
}

void readDraw(Entry entry, HundredDraw& draw) { read(entry, "Id", draw.Id, "DrawIndex", draw.DrawIndex, "DrawList", draw.DrawList); }

const ResetAtRestart reset(Reset::Managers, [] { DBStructActivity::getInstance()->reset(); });

}  // namespace

void DBStructActivity::handle10200(List list)
{
    replace(baseActivityArray, list, [](Entry entry, auto& row) {
        read(entry, "StartTimestamp", row.StartTimestamp, "EndTimestamp", row.EndTimestamp, "OpenZone", row.OpenZone);
    });
}

void DBStructActivity::handle10201(List list)
{
    replace(baseActivitySevenDayGiftArray, list, [](Entry entry, auto& row) { read(entry, "Day", row.Day, "Reward", row.Reward); });
}

void DBStructActivity::handle10202(List list)
{
    replace(baseActivityNewPresentArray, list,
            [](Entry entry, auto& row) { read(entry, "Count", row.Count, "Reward", row.Reward, "Cost", row.Cost); });
}

void DBStructActivity::handle10203(List list)
{
    replace(baseActivityLimitTimeGiftArray, list, [](Entry entry, auto& row) { read(entry, "ShopId", row.ShopId, "Reward", row.Reward); });
}

void DBStructActivity::handle10204(List list) { replace(baseActivityBlockAdventureArray, list, readTask); }

void DBStructActivity::handle10205(List list)
{
    const auto fill = [](Entry entry, BaseActivityForgeTask& task) {
        readTask(entry, task);
        read(entry, "Sort", task.Sort);
    };
    replace(baseActivityForgeTaskArray, list, fill, &BaseActivityForgeTask::Sort);
}

void DBStructActivity::handle10206(List list)
{
    replace(baseHundredDrawArray, list,
            [](Entry entry, auto& row) { read(entry, "GoalType", row.GoalType, "GoalQuantity", row.GoalQuantity); });
}

void DBStructActivity::handle11031(List list)
{
    update(sevenDayGiftUserData, list, ActivityEvent::SevenDayGift,
           [](Entry entry, auto& gifts) { read(entry, "LoginDay", gifts.LoginDay, "RewardState", gifts.RewardState); });
}

void DBStructActivity::handle11041(List list, bool isSpin)
{
    update(newPresentUserData, list, ActivityEvent::Wheel, [isSpin](Entry entry, auto& wheel) {
        read(entry, "DrawTime", wheel.DrawTime);
        Entry draws = json::member(entry, "DrawList");
        if (draws.IsArray() && !isSpin) wheel.DrawList.clear();
        for (Entry prize : json::items(draws)) wheel.DrawList[json::getInt(prize, "Id")] = json::getInt(prize, "Count");
    });
}

void DBStructActivity::handle11061(List list)
{
    update(blockAdventureUserData, list, ActivityEvent::Exploration,
           [](Entry entry, auto& tasks) { read(entry, "LoginDay", tasks.LoginDay, "FinishTask", tasks.FinishTask); });
}

void DBStructActivity::handle11071(List list)
{
    update(forgeTaskUserData, list, ActivityEvent::TaskBoard, [](Entry entry, auto& board) {
        read(entry, "FinishTask", board.FinishTask);
        Entry counts = json::member(entry, "Task");
        if (counts.IsArray()) board.Task.clear();
        for (Entry count : json::items(counts)) board.Task.emplace(json::getInt(count, "GoalType"), json::getInt(count, "Quantity"));
    });
}

void DBStructActivity::handle11091(List list)
{
    hundredDrawArray.clear();
    for (Entry entry : json::items(list)) readDraw(entry, hundredDrawArray.emplace_back());
    Events::send(ActivityEvent::HundredDraws);
}

void DBStructActivity::handle11092(List list)
{
    for (Entry entry : json::items(list)) {
        if (!json::member(entry, "Id").IsInt()) continue;
        const auto known = std::ranges::find(hundredDrawArray, json::getInt(entry, "Id"), &HundredDraw::Id);
        readDraw(entry, known != hundredDrawArray.end() ? *known : hundredDrawArray.emplace_back());
    }
    Events::send(ActivityEvent::HundredDrawRolled);
}

void DBStructActivity::handle11093(List list)
{
    for (Entry entry : json::items(list)) {
        const auto known = std::ranges::find(hundredDrawArray, json::getInt(entry, "Id"), &HundredDraw::Id);
        if (json::member(entry, "Id").IsInt() && known != hundredDrawArray.end()) read(entry, "DrawIndex", known->DrawIndex);
    }
    Events::send(ActivityEvent::HundredDrawClaimed);
}
