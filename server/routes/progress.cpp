#include "server/Content.h"
#include "server/Player.h"

/// Rewards for what the player has reached: milestones, tutorials, tips, cartoons, missions, quests, achievements.
namespace server {
namespace {

/// A reward as a content table's row holds it.
void giveRow(Call& call, const Json& row, const char* category = "ItemCategory", const char* item = "RewardItemId", const char* quantity = "Quantity")
{
    call.list = Json::list();
    if (row.get(quantity).number() > 0) give(call, reward(int(row.get(category).number()), row.get(item).number(), row.get(quantity).real()));
}

/// Marks something as done, once; false when it already was.
bool finish(Call& call, const char* what, std::int64_t id)
{
    Json& done = call.player["Done"][what][id];
    if (!done.isNull()) {
        call.refuse(AlreadyUsed);
        return false;
    }
    done = call.now();
    return true;
}

/// Ids of everything done so far, each under the name that its table reads.
Json doneList(const Call& call, const char* what, const char* idName)
{
    Json list = Json::list();
    for (const auto& [id, time] : call.player.get("Done").get(what).members()) list.add({{idName, std::stoll(id)}});
    return list;
}

struct Once {
    const char* what;
    const char* idName;
    const char* table;
    const char* column;
};

constexpr Once kTutorial = {"Tutorials", "ContentTutorialId", "tb_game_content_tutorial", "ContentId"};
constexpr Once kTip = {"Tips", "ContentTipId", "tb_game_content_tip", "ContentId"};
constexpr Once kCartoon = {"Cartoons", "ContentCartoonId", "tb_scene_cartoon", "ContentId"};

void finishOnce(Call& call, const Once& kind)
{
    const Json& row = contentRow(kind.table, kind.column, call.number("id"));
    if (row.isNull()) return call.refuse(NoMatch);
    if (!finish(call, kind.what, call.number("id"))) return;
    call.object = {{kind.idName, call.number("id")}};
    giveRow(call, row);
}

const Route tutorial("POST api/User/ContentTutorials/Do/{player}/{id}", signedIn([](Call& call) { finishOnce(call, kTutorial); }));
const Route tip("POST api/User/ContentTips/Do/{player}/{id}", signedIn([](Call& call) { finishOnce(call, kTip); }));
const Route cartoon("POST api/User/ContentCartoons/Do/{player}/{id}", signedIn([](Call& call) { finishOnce(call, kCartoon); }));

Json milestone(const Call& call, const std::string& number)
{
    const Json& done = call.player.get("Done");
    return {{"ContentNo", std::stoll(number)},
            {"ContentId", done.get("Milestones").get(number).isNull() ? 0 : 1},
            {"VipRewardedId", done.get("VipMilestones").get(number).isNull() ? 0 : 1}};
}

void claimMilestone(Call& call, bool vip)
{
    const Json& row = contentRow("tb_game_content", "ContentNo", call.number("no"));
    if (row.isNull()) return call.refuse(NoMatch);
    if (!finish(call, vip ? "VipMilestones" : "Milestones", call.number("no"))) return;
    call.object = milestone(call, std::to_string(call.number("no")));
    if (vip) giveRow(call, row, "VIPItemCategory", "VIPRewardItemId", "VIPRewardQuantity");
    else giveRow(call, row);
}

const Route adventure("POST api/User/GameContents/Do/{player}/{no}", signedIn([](Call& call) { claimMilestone(call, false); }));
const Route adventureVip("POST api/User/GameContents/Do/Vip/{player}/{no}", signedIn([](Call& call) { claimMilestone(call, true); }));

const Route guideMission("POST api/User/missionguides/Do/{player}/{id}", signedIn([](Call& call) {
    const Json& row = contentRow("tb_mission_guide", "MissionId", call.number("id"));
    if (row.isNull()) return call.refuse(NoMatch);
    if (finish(call, "Guides", call.number("id"))) giveRow(call, row);
}));

const Route repeatMission("POST api/User/missionrepeats/Do/{player}/{id}", signedIn([](Call& call) {
    const Json& row = contentRow("tb_mission_repeat", "MissionId", call.number("id"));
    if (row.isNull()) return call.refuse(NoMatch);
    Json& count = call.player["Repeats"][call.number("id")];
    count = count.number() + 1;
    giveRow(call, row);
}));

const Route dailyQuest("POST api/User/QuestDailies/Do/{player}/{id}", signedIn([](Call& call) {
    const Json& row = contentRow("tb_quest_daily", "Id", call.number("id"));
    if (row.isNull()) return call.refuse(NoMatch);
    Json& quest = call.player["Dailies"][call.number("id")];
    if (isToday(call, quest.get("Time").number())) return call.refuse(AlreadyUsed);
    quest = {{"Time", call.now()}, {"GoalType", row.get("GoalType")}};
    call.object = {{"QuestDailyId", call.number("id")}, {"GoalType", row.get("GoalType")}};
    giveRow(call, row, "ItemCategory", "RewardItemId", "RewardQuantity");
}));

/// Achievements are climbed level by level.
const Route achievement("POST api/User/AchieveLevels/Do/{player}/{id}", signedIn([](Call& call) {
    const Json& row = contentRow("tb_quest_achieve", "Id", call.number("id"));
    if (row.isNull()) return call.refuse(NoMatch);
    Json& reached = call.player["Achievements"][call.number("id")];
    const std::int64_t level = call.number("difficulty");
    if (level <= reached.number()) return call.refuse(AlreadyUsed);
    if (level != reached.number() + 1 || level > row.get("MaxDifficulty").number()) return call.refuse(NoMatch);
    reached = level;
    call.object = {{"AchieveId", call.number("id")}, {"ReachDifficulty", level}};
    for (const Json& step : contentRows("tb_quest_achieve_level")) {
        if (step.get("AchieveId") != row.get("Id") || step.get("Difficulty").number() != level) continue;
        Json paid = row;
        paid["Quantity"] = step.get("RewardQuantity");
        giveRow(call, paid);
    }
}));

const PlayerData guides(10052, [](Call& call) { return doneList(call, "Guides", "MissionId"); });
const PlayerData tutorials(10057, [](Call& call) { return doneList(call, kTutorial.what, kTutorial.idName); });
const PlayerData tips(10058, [](Call& call) { return doneList(call, kTip.what, kTip.idName); });
const PlayerData cartoons(10059, [](Call& call) { return doneList(call, kCartoon.what, kCartoon.idName); });

const PlayerData repeats(10053, [](Call& call) {
    Json list = Json::list();
    for (const auto& [id, count] : call.player.get("Repeats").members()) list.add({{"MissionId", std::stoll(id)}, {"RewardCount", count}});
    return list;
});
const PlayerData achievements(10055, [](Call& call) {
    Json list = Json::list();
    for (const auto& [id, level] : call.player.get("Achievements").members()) list.add({{"AchieveId", std::stoll(id)}, {"ReachDifficulty", level}});
    return list;
});
const PlayerData dailies(10056, [](Call& call) {
    Json list = Json::list();
    for (const auto& [id, quest] : call.player.get("Dailies").members()) {
        list.add({{"QuestDailyId", std::stoll(id)}, {"GoalType", quest.get("GoalType")}, {"UpdatedAt", timeText(quest.get("Time").number())}});
    }
    return list;
});
const PlayerData milestones(10068, [](Call& call) {
    Json list = Json::list();
    Json::Members numbers = call.player.get("Done").get("Milestones").members();
    numbers.merge(Json::Members(call.player.get("Done").get("VipMilestones").members()));
    for (const auto& [number, time] : numbers) list.add(milestone(call, number));
    return list;
});

}  // namespace
}  // namespace server
