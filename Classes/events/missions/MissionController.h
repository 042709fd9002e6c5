#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "events/missions/MissionData.h"
#include "foundation/Singleton.h"

#include <map>
#include <vector>

/// Counts the player's actions for the guide chain and the repeat missions, chooses the mission that the strip shows, and collects the
/// rewards. Nothing is counted or shown before the server's goal totals have arrived. README.md explains how counts are kept.
class MissionController : public Singleton<MissionController> {
public:
    using Mission = DB::Struct::MissionData;
    using Missions = std::vector<Mission*>;
    using ContentType = DB::Quest::ContentType;

    enum MissionUpdateType : int { Client = 1, Server = 2, Both = 3 };  ///< where a reported count is kept
    static constexpr int kStripNotice = 54000;
    static constexpr int kAlreadyTaken = 7;  ///< a result of collecting

    void addMissionData(ContentType type, Mission* mission);
    void syncMissionGoalCountByServer(const engine::json::Value& totals);
    void updateMission(GoalType goal, int count);
    void checkPartySniffer();  ///< whether the guide's hero is in the stage party
    void checkHighestHeroLevel();
    const std::map<GoalType, int>& getServerTotals() const { return serverTotals_; }
    static int getUnsentCount(GoalType goal);  ///< counts of the running play, which reach the server only when it ends

    Missions getMissionList(ContentType type) const;  ///< the chain in order; for repeat missions, the collectable ones first
    bool enabledCollectMissionData(ContentType type) const;
    void collectMission(Mission* mission, engine::Callback<void(int code)> done);  ///< calls back at once with -1 if it isn't collectable

    // What the strip shows. Without a type, a collectable mission before the one in progress.
    Mission* getShowMissionData(ContentType type = ContentType::None);
    Mission* reloadShowMissionData(ContentType type = ContentType::None);
    Mission* getShowEnabledCollectMissionData() const;
    Mission* getShowProceedingMissionData() const;
    Mission* getAcitveMissionData(ContentType type) const;
    Mission* getAcitveGuideData() const;
    Mission* getAcitveRepeatData() const;

    bool getDebugVisible() const { return debugVisible_; }
    void setDebugVisible(bool visible) { debugVisible_ = visible; }

    void resetPlayerPrefs();     ///< forgets the counts kept on the device
    void init() { *this = {}; }  ///< whenever the table releases its records
    void dailyReset() { init(); }

private:
    void reloadMssionDatas();
    void linkedGuideQuestData();
    void reloadGuideData(Mission& mission);
    void reloadRepeatData(Mission& mission);
    void addProgress(Mission& mission, int count);
    void setProgress(Mission* mission, int count);
    void updateMissionNotice(const Mission* changed);
    void guideCollected(Mission& mission);
    void repeatCollected(Mission& mission, int code);

    Mission* findOpenStep(GoalType goal) const;
    Mission* findRepeat(GoalType goal) const;
    int getTotal(const Mission& mission) const;
    void setClientCount(GoalType goal, int count);
    void setTotals(GoalType goal, int count);

    std::map<int, Mission*> guides_;  ///< by id
    std::map<GoalType, Mission*> repeats_;
    Missions guideList_;  ///< uncollected steps at the time of the last totals
    Missions repeatList_;
    std::map<GoalType, int> serverTotals_;  ///< including what has yet to be reported to the server
    Mission* shown_ = nullptr;
    bool debugVisible_ = true;
};
