#include "engine/scene/Events.h"
#include "events/missions/QuestController.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

/// Collects what a finished goal pays. While all quests are being collected, the rewards wait for the one
/// popup at the end; otherwise they show at once.
class GoalReward : public V2HttpData {
protected:
    explicit GoalReward(std::string_view path) : V2HttpData(Post, path) {}

    int onParseResponseList(const json::Value& list) override
    {
        auto* quests = QuestController::getInstance();
        if (!quests->isCollectAll()) return showRewards(list);
        for (const auto& entry : json::items(list)) {
            const Reward reward(entry);
            quests->addQuestReward(reward.category, reward.itemId, reward.quantity);
        }
        return 0;
    }

    static int syncQuest(std::string_view operation, const json::Value& object)
    {
        if (!object.IsObject()) return -1;
        if (object.ObjectEmpty()) return 0;
        syncObject(DB::UnitData::Quest, operation, object);
        Events::send(QuestController::kReloadEvent);
        return 0;
    }
};

class V2DoUserAchieve : public GoalReward {
public:
    V2DoUserAchieve() : GoalReward("api/User/AchieveLevels/Do/{PlayerId}/{AchieveId}?userKey={UserKey}&difficulty={Difficulty}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncQuest("SyncDoUserAchieve", object); }
};

class V2DoUserDaily : public GoalReward {
public:
    V2DoUserDaily() : GoalReward("api/User/QuestDailies/Do/{PlayerId}/{QuestDailyId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncQuest("SyncDoUserDaily", object); }
};

class V2GetGuideReward : public GoalReward {
public:
    V2GetGuideReward() : GoalReward("api/User/missionguides/Do/{PlayerId}/{MissionId}?userKey={UserKey}") {}
};

class V2GetRepeatReward : public GoalReward {
public:
    V2GetRepeatReward() : GoalReward("api/User/missionrepeats/Do/{PlayerId}/{MissionId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        GoalReward::onParseResponseList(list);
        Events::send("PopupMission.reloadUI");
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2DoUserAchieve>(V2Type::DoUserAchieve),
    kind<V2DoUserDaily>(V2Type::DoUserDaily),
    kind<V2GetGuideReward>(V2Type::GetGuideReward),
    kind<V2GetRepeatReward>(V2Type::GetRepeatReward),
};

}  // namespace

}  // namespace GameServer
