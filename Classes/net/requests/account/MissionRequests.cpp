/*
 * Collects the rewards of achievements, daily quests, guide missions and repeated missions. The
 * first two share a base that stores the answer's object as quest data, announces the change by an
 * event and leaves the reward list to the sender. The other two show the rewards from the list
 * themselves.
 */
#include "engine/scene/Events.h"
#include "events/missions/QuestController.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

/// Collects the reward of a finished quest.
class QuestReward : public V2HttpData {
protected:
    explicit QuestReward(std::string_view path) : V2HttpData(Post, path) {}

    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }

    // The two quest kinds differ only in the operation name. Anything but an object gives -1; an
    // object without members gives 0, with nothing stored and no event sent.
    static int syncQuest(std::string_view operation, const json::Value& object)
    {
        // This test has to come before ObjectEmpty, which may be called only on an object.
        if (!object.IsObject()) return -1;
        if (object.ObjectEmpty()) return 0;
        // Storing comes before the event, so that a listener that reloads at once finds the new
        // state.
        syncObject(DB::UnitData::Quest, operation, object);
        Events::send(QuestController::kReloadEvent);
        return 0;
    }
};

class V2DoUserAchieve : public QuestReward {
public:
    V2DoUserAchieve() : QuestReward("api/User/AchieveLevels/Do/{PlayerId}/{AchieveId}?userKey={UserKey}&difficulty={Difficulty}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncQuest("SyncDoUserAchieve", object); }
};

class V2DoUserDaily : public QuestReward {
public:
    V2DoUserDaily() : QuestReward("api/User/QuestDailies/Do/{PlayerId}/{QuestDailyId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return syncQuest("SyncDoUserDaily", object); }
};

class V2GetGuideReward : public V2HttpData {
public:
    V2GetGuideReward() : V2HttpData(Post, "api/User/missionguides/Do/{PlayerId}/{MissionId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override { return showRewards(list); }
};

class V2GetRepeatReward : public V2HttpData {
public:
    V2GetRepeatReward() : V2HttpData(Post, "api/User/missionrepeats/Do/{PlayerId}/{MissionId}?userKey={UserKey}") {}

protected:
    // Returns 0 whatever showRewards gives, unlike the guide reward, and sends the reload event
    // even for an answer without rewards.
    int onParseResponseList(const json::Value& list) override
    {
        showRewards(list);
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
