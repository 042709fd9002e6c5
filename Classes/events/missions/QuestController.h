#pragma once

#include "engine/core/Callback.h"
#include "events/missions/QuestData.h"
#include "foundation/Singleton.h"
#include "menu/MenuIds.h"
#include "net/ServerAnswer.h"

#include <map>
#include <vector>

/// Daily quests and achievements: counts today's progress between two answers from the server, marks the quest button, and collects
/// rewards, one at a time or all of one kind.
class QuestController : public Singleton<QuestController> {
public:
    using Quest = DB::Struct::QuestData;
    using Quests = std::vector<Quest*>;
    using ContentType = DB::Quest::ContentType;
    using Rewarded = engine::Callback<void(Quest*)>;  ///< null if it was refused
    using Done = engine::Callback<void(int code)>;

    static constexpr std::string_view kReloadEvent = "PopupQuest.reloadUI";  ///< a reward has been taken

    /// Today's progress on one quest.
    struct DailyData {
        Quest* quest = nullptr;
        std::int64_t localCount = 0;  ///< reported since the server's last count
        bool done = false;
        bool rewarded = false;
    };

    void init(ContentType type, Quest* quest);
    void initializeQuest(Done done);  ///< asks the server for counts and rewards
    void reloadDailyData(Quest* quest);
    void updateData(GoalType goal, int count);
    void checkAllDailyQuest();  ///< marks the quest button if there is a finished quest

    Quests getList(ContentType type) const;      ///< collectable ones first, rewarded ones last
    Quests getOpenList(ContentType type) const;  ///< those whose zone has been reached
    Quest* getData(ContentType type, GoalType goal) const;
    Quest* getData(ContentType type, int id) const;
    const DailyData* getDailyData(GoalType goal) const;
    const DailyData* getDailyData(int id) const;

    void reward(ContentType type, Quest* quest, Rewarded done);  ///< ignored while another one is under way
    void reward(ContentType type, GoalType goal, Rewarded done) { reward(type, getData(type, goal), std::move(done)); }
    bool isEnabledCollectAll(ContentType type) const { return !getCollectable(type).empty(); }
    void rewardAll(ContentType type, Done done);  ///< 0, or -1 if there was nothing to take or a reward was refused

    void dailyReset() { *this = {}; }  ///< whenever the table releases its records

    int openingSubMenu = SubMenu::DailyQuest;  ///< the tab of the next quest popup

private:
    Quests getCollectable(ContentType type) const;
    void sendNoticeEvent(const DailyData& daily);
    void request(const Quest& quest, AnswerCallback done);

    std::map<GoalType, DailyData> dailies_;
    std::map<GoalType, Quest*> achievements_;
    bool rewardRunning_ = false;
};
