#include "server/Player.h"

/// The partner's activities, which run for a new player's first two weeks: seven gifts, a wheel, exploration and a board of tasks.
namespace server {
namespace {

constexpr std::int64_t kDuration = 14 * kDay;
constexpr int kActivities[] = {1, 2, 4, 5};

struct Task {
    int id;
    int goal;
    int count;
    Prize prize;
};

constexpr Task kSevenDays[] = {
    {1, LoginDays, 1, {Ruby, 0, 100}},      {2, LoginDays, 2, {Gold, 0, 20000}}, {3, LoginDays, 3, {DungeonKey, 0, 10}},
    {4, LoginDays, 4, {LevelStone, 0, 50}}, {5, LoginDays, 5, {Ruby, 0, 200}},   {6, LoginDays, 6, {KCoin, 0, 100}},
    {7, LoginDays, 7, {Ruby, 0, 500}},
};
constexpr Task kExploration[] = {
    {1, LoginDays, 2, {Ruby, 0, 50}},
    {2, StagesCleared, 3, {Ruby, 0, 100}},
    {3, StagesCleared, 10, {Ruby, 0, 300}},
};
constexpr Task kBoard[] = {
    {1, NormalKills, 500, {Gold, 0, 10000}},
    {2, BossKills, 20, {DungeonKey, 0, 10}},
    {3, HeroLevels, 100, {LevelStone, 0, 50}},
};

struct Sector {
    int id;
    int count;  // how often it can be won
    Prize prize;
};

constexpr Prize kSpinCost = {Ruby, 0, 100};
constexpr Sector kWheel[] = {
    {1, 1, {Ruby, 0, 1000}},     {2, 4, {Gold, 0, 20000}}, {3, 3, {DungeonKey, 0, 10}},
    {4, 3, {LevelStone, 0, 40}}, {5, 2, {KCoin, 0, 100}},  {6, 2, {Ruby, 0, 200}},
};

std::int64_t endOf(const Json& player) { return player.get("CreatedAt").number() + kDuration; }

Handler whileRunning(Handler handler)
{
    return signedIn(
        [handler = std::move(handler)](Call& call) { call.now() > endOf(call.player) ? call.refuse(OverLimit) : handler(call); });
}

Json describe(const Task& task)
{
    return {{"Id", task.id},
            {"Sort", task.id},
            {"GoalType", task.goal},
            {"Condition", Json::list({task.count})},
            {"Reward", task.prize.triples()}};
}

/// Pays a task once, and answers with the activity's new state.
void claim(Call& call, int command, const char* kind, const Task* task, Json (*state)(Call&))
{
    if (!task) return;
    const std::int64_t reached = task->goal == StagesCleared ? highestZone(call.player) : goalCount(call.player, task->goal);
    if (reached < task->count) return call.refuse(NotFinished);
    if (finishOnce(call, kind, task->id)) call.reply(command, {{"Reward", award(call, task->prize.entry())}, {"List", state(call)}});
}

Json sevenDaysState(Call& call)
{
    int claimed = 0;
    for (const Task& gift : kSevenDays) claimed |= int(isDone(call.player, "SevenDays", gift.id)) << gift.id;
    return Json::list({Json{{"RewardState", claimed}, {"LoginDay", goalCount(call.player, LoginDays)}}});
}

Json explorationState(Call& call)
{
    return Json::list({Json{{"LoginDay", goalCount(call.player, LoginDays)}, {"FinishTask", doneIds(call.player, "Exploration")}}});
}

Json boardState(Call& call)
{
    const Json counts = listOf(kBoard, [&](const Task& task) {
        return Json{{"GoalType", task.goal}, {"Quantity", goalCount(call.player, task.goal)}};
    });
    return Json::list({Json{{"FinishTask", doneIds(call.player, "Board")}, {"Task", counts}}});
}

std::int64_t timesWon(const Json& player, const Sector& sector) { return player.get("Wheel").get(sector.id).number(); }

Json wheelState(const Json& player, std::span<const Sector> told)
{
    const Json wins = listOf(told, [&](const Sector& sector) { return Json{{"Id", sector.id}, {"Count", timesWon(player, sector)}}; });
    return Json::list({Json{{"DrawTime", player.get("Spins").number()}, {"DrawList", wins}}});
}

const PlayerData schedule(10200, [](Call& call) {
    return listOf(kActivities, [&](int id) {
        return Json{{"Id", id}, {"StartTimestamp", call.player.get("CreatedAt")}, {"EndTimestamp", endOf(call.player)}, {"OpenZone", 1}};
    });
});
const PlayerData sevenDayGifts(10201, [](Call&) {
    return listOf(kSevenDays, [](const Task& gift) {
        return Json{{"Id", gift.id}, {"Day", gift.count}, {"Reward", gift.prize.triples()}};
    });
});
const PlayerData wheelPrizes(10202, [](Call&) {
    return listOf(kWheel, [](const Sector& sector) {
        return Json{{"Id", sector.id}, {"Count", sector.count}, {"Reward", sector.prize.triples()}, {"Cost", kSpinCost.triples()}};
    });
});
const PlayerData explorationTasks(10204, [](Call&) { return listOf(kExploration, describe); });
const PlayerData boardTasks(10205, [](Call&) { return listOf(kBoard, describe); });

const PlayerData sevenDays(11031, sevenDaysState);
const PlayerData wheel(11041, [](Call& call) { return wheelState(call.player, kWheel); });
const PlayerData exploration(11061, explorationState);
const PlayerData board(11071, boardState);

const Command claimGift(11032, whileRunning, [](Call& call) {
    claim(call, 11032, "SevenDays", rowById(call, kSevenDays, call.body.get("Id")), sevenDaysState);
});
const Command claimExploration(11062, whileRunning, [](Call& call) {
    claim(call, 11062, "Exploration", rowById(call, kExploration, call.body.get("TaskId")), explorationState);
});
const Command claimTask(11072, whileRunning,
                        [](Call& call) { claim(call, 11072, "Board", rowById(call, kBoard, call.body.get("TaskId")), boardState); });

/// Draws among the prizes that are left. The answer names only the sector that was won: the wheel stops there.
const Command spin(11042, whileRunning, [](Call& call) {
    std::vector<const Sector*> left;
    for (const Sector& sector : kWheel) left.insert(left.end(), std::size_t(sector.count - timesWon(call.player, sector)), &sector);
    if (left.empty()) return call.refuse(OverLimit);
    if (!pay(call, kSpinCost.category, kSpinCost.item, kSpinCost.quantity)) return;

    const Sector& won = *left[draw(call, left.size())];
    call.player["Wheel"][won.id] = timesWon(call.player, won) + 1;
    call.player["Spins"] = call.player.get("Spins").number() + 1;
    call.reply(11042, {{"List", wheelState(call.player, {&won, 1})},
                       {"Reward", award(call, won.prize.entry())},
                       {"Cost", Json::list({kSpinCost.entry()})}});
});

}  // namespace
}  // namespace server
