/*
 * Describes four activities in constant tables, tells the game how far a player has come in them,
 * and pays their prizes. Commands 10200 to 10205 send the tables, and 11031 to 11071 the player's
 * state. Claims pass whileRunning() and then claim(), which compares reached() with the task's
 * count; a spin of the wheel draws from what is left instead. Progress is mostly read from goals
 * counted elsewhere, while claimed tasks and wheel wins are saved with the player. The listener
 * pushes new states when a goal changes.
 */
#include "server/Player.h"

#include "server/Content.h"

#include <algorithm>

/// The partner's activities, which run for a new player's first two weeks: seven gifts, a wheel, exploration and a board of tasks.
namespace server {
namespace {

constexpr std::int64_t kDuration = 14 * kDay;
constexpr int kActivities[] = {1, 2, 4, 5};

// A task is done when reached() gives at least count: a number of events, a zone or, with
// kHeroGrade, the grade of hero. The id is saved once the prize is claimed, so it must keep its
// meaning.
struct Task {
    int id;
    int goal;
    int count;
    Prize prize;
    int hero = 0;  // whose grade counts
};

// Borrows the number of StagesCleared for the game, but reached() compares the highest zone, not
// the number of stages cleared.
constexpr int kZoneReached = StagesCleared, kHeroGrade = 39;  // the goals of the exploration

// The ids are also bit positions in sevenDaysState(), so they have to stay small and distinct.
constexpr Task kSevenDays[] = {
    {1, LoginDays, 1, {Ruby, 0, 100}},      {2, LoginDays, 2, {Item, kGoldBag, 2}}, {3, LoginDays, 3, {DungeonKey, 0, 10}},
    {4, LoginDays, 4, {LevelStone, 0, 50}}, {5, LoginDays, 5, {Ruby, 0, 200}},      {6, LoginDays, 6, {KCoin, 0, 1500}},
    {7, LoginDays, 7, {Ruby, 0, 500}},
};
constexpr Task kExploration[] = {
    {1, LoginDays, 2, {Ruby, 0, 50}},
    {2, kZoneReached, 15, {Ruby, 0, 100}},
    {3, kZoneReached, 30, {Ruby, 0, 300}},
    {4, kHeroGrade, 4, {LevelStone, 0, 150}, 10100304},
    {5, kHeroGrade, 6, {Ruby, 0, 500}, 10100501},
    {6, kZoneReached, 60, {Ruby, 0, 600}},
};
constexpr Task kBoard[] = {
    {1, NormalKills, 500, {Item, kGoldBag, 1}}, {2, BossKills, 20, {DungeonKey, 0, 10}}, {3, HeroLevels, 500, {LevelStone, 0, 100}},
    {4, NormalKills, 10000, {KCoin, 0, 2000}},  {5, ItemsCrafted, 30, {Ruby, 0, 200}},
};

struct Sector {
    int id;
    int count;  // how often it can be won
    Prize prize;
};

constexpr Prize kSpinCost = {Ruby, 0, 100};
constexpr Sector kWheel[] = {
    {1, 1, {Ruby, 0, 1000}},     {2, 4, {Item, kGoldBag, 3}}, {3, 3, {DungeonKey, 0, 10}},
    {4, 3, {LevelStone, 0, 40}}, {5, 2, {KCoin, 0, 800}},     {6, 2, {Ruby, 0, 200}},
};

// The end itself still counts: whileRunning() refuses only when now is greater.
std::int64_t endOf(const Json& player) { return player.numberAt("CreatedAt") + kDuration; }

std::int64_t openZone()
{
    constexpr int kContent = 171003;
    // Without the content row, the activities are open from zone 1.
    return contentRow("tb_game_content", "ContentId", kContent).get("Zone").number(1);
}

Handler whileRunning(Handler handler)
{
    // The session is checked first, then the zone, then the time. A player who hasn't reached the
    // zone is therefore told NotFinished even after the two weeks.
    return signedIn([handler = std::move(handler)](Call& call) {
        if (highestZone(call.player) < openZone()) return call.refuse(NotFinished);
        call.now() > endOf(call.player) ? call.refuse(OverLimit) : handler(call);
    });
}

std::int64_t reached(const Json& player, const Task& task)
{
    if (task.goal == kHeroGrade) return player.get("Heroes").get(task.hero).numberAt("Grade");
    // Zones and grades are read from the player as they are now; other goals have a counter.
    return task.goal == kZoneReached ? highestZone(player) : goalCount(player, task.goal);
}

Json describe(const Task& task)
{
    return {{"Id", task.id},
            {"Sort", task.id},
            {"GoalType", task.goal},
            {"Condition", task.hero ? Json::list({task.hero, task.count}) : Json::list({task.count})},
            {"Reward", task.prize.triples()}};
}

/// Pays a task once, and answers with the activity's new state.
void claim(Call& call, int command, const char* kind, const Task* task, Json (*state)(Call&))
{
    if (!task) return;
    if (reached(call.player, *task) < task->count) return call.refuse(NotFinished);
    // The task is marked as done before the state is built, so the list in the answer already
    // includes it.
    if (finishOnce(call, kind, task->id)) call.reply(command, {{"Reward", award(call, task->prize.entry())}, {"List", state(call)}});
}

Json sevenDaysState(Call& call)
{
    int claimed = 0;
    // With gifts 1 and 3 claimed, this is 2 + 8 = 10; with all seven, 254. Bit 0 stays unused,
    // since ids start at 1.
    for (const Task& gift : kSevenDays) claimed |= int(isDone(call.player, "SevenDays", gift.id)) << gift.id;
    return Json::list({Json{{"RewardState", claimed}, {"LoginDay", goalCount(call.player, LoginDays)}}});
}

Json explorationState(Call& call)
{
    return Json::list({Json{{"LoginDay", goalCount(call.player, LoginDays)}, {"FinishTask", doneIds(call.player, "Exploration")}}});
}

Json boardState(Call& call)
{
    const Json counts =
        listOf(kBoard, [&](const Task& task) { return Json{{"GoalType", task.goal}, {"Quantity", goalCount(call.player, task.goal)}}; });
    return Json::list({Json{{"FinishTask", doneIds(call.player, "Board")}, {"Task", counts}}});
}

std::int64_t timesWon(const Json& player, const Sector& sector) { return player.get("Wheel").get(sector.id).number(); }

// Takes the sectors to tell: the whole wheel when the game asks for the state, only the one just
// won after a spin.
Json wheelState(const Json& player, std::span<const Sector> told)
{
    const Json wins = listOf(told, [&](const Sector& sector) { return Json{{"Id", sector.id}, {"Count", timesWon(player, sector)}}; });
    return Json::list({Json{{"DrawTime", player.numberAt("Spins")}, {"DrawList", wins}}});
}

const PlayerData schedule(10200, [](Call& call) {
    return listOf(kActivities, [&](int id) {
        // The four activities share the same start, end and zone, and differ only in the id.
        return Json{
            {"Id", id}, {"StartTimestamp", call.player.get("CreatedAt")}, {"EndTimestamp", endOf(call.player)}, {"OpenZone", openZone()}};
    });
});
const PlayerData sevenDayGifts(10201, [](Call&) {
    return listOf(kSevenDays,
                  [](const Task& gift) { return Json{{"Id", gift.id}, {"Day", gift.count}, {"Reward", gift.prize.triples()}}; });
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

/// The game requests the state only once, so changes are pushed.
const GoalListener news([](Call& call, std::int64_t goal) {
    // Somebody who plays past midnight doesn't log in again, so kills have to count the new day,
    // too.
    if (goal == NormalKills) countLoginDay(call);
    // Nothing is pushed on the first day, when the count is 1. From the second on, both lists go
    // out, because both have tasks that count login days.
    if (goal == LoginDays && goalCount(call.player, LoginDays) > 1) {
        call.push(11031, {{"List", sevenDaysState(call)}});
        call.push(11061, {{"List", explorationState(call)}});
    }
    // Two tasks of the board count NormalKills, but one push covers both, as it holds the whole
    // board.
    if (call.now() <= endOf(call.player) && std::ranges::count(kBoard, goal, &Task::goal) > 0)
        call.push(11071, {{"List", boardState(call)}});
});

const Command claimGift(11032, whileRunning, [](Call& call) {
    claim(call, 11032, "SevenDays", rowById(call, kSevenDays, call.body.get("Id")), sevenDaysState);
});
const Command claimExploration(11062, whileRunning, [](Call& call) {
    claim(call, 11062, "Exploration", rowById(call, kExploration, call.body.get("TaskId")), explorationState);
});
const Command claimTask(11072, whileRunning,
                        [](Call& call) { claim(call, 11072, "Board", rowById(call, kBoard, call.body.get("TaskId")), boardState); });

/// Draws one of the remaining prizes. The answer only names its sector, where the wheel stops.
const Command spin(11042, whileRunning, [](Call& call) {
    std::vector<const Sector*> left;
    // Puts a sector in once for each prize it has left. A fresh wheel gives 1 + 4 + 3 + 3 + 2 + 2
    // = 15 entries, 4 of them for sector 2. The difference must not fall below 0, since
    // std::size_t would make it huge, so a sector's count can't be lowered below wins already
    // saved.
    for (const Sector& sector : kWheel) left.insert(left.end(), std::size_t(sector.count - timesWon(call.player, sector)), &sector);
    if (left.empty()) return call.refuse(OverLimit);
    // Paid only after the test for an empty wheel, so nobody pays for a spin that can't win.
    // Nothing is saved before the payment succeeds.
    if (!pay(call, kSpinCost.category, kSpinCost.item, kSpinCost.quantity)) return;

    const Sector& won = *left[draw(call, left.size())];
    // Saved before the answer is built, so that wheelState() tells the count and the number of
    // spins with this one included.
    call.player["Wheel"][won.id] = timesWon(call.player, won) + 1;
    call.player["Spins"] = call.player.numberAt("Spins") + 1;
    call.reply(11042, {{"List", wheelState(call.player, {&won, 1})},
                       {"Reward", award(call, won.prize.entry())},
                       {"Cost", Json::list({kSpinCost.entry()})}});
});

}  // namespace
}  // namespace server
