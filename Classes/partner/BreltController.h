#pragma once

#include "engine/scene/Events.h"
#include "partner/DBStructActivity.h"

/// Runs the partner's event pack: which activities run, what can be claimed in them, and the requests for it.
class BreltController {
public:
    using Done = engine::Callback<void(int code)>;
    using Gift = DB::Struct::BaseActivitySevenDayGift;
    using ExploreTask = DB::Struct::BaseActivityBlockAdventure;
    using BoardTask = DB::Struct::BaseActivityForgeTask;
    enum ExploreGoal : int { Zone = 7, LoginDays = 10, HeroGrade = 39 };

    static BreltController* getInstance();  ///< listens, also again after a reset
    void reset();

    const DB::Struct::BaseActivity* getActivityInfo(int type) const;  ///< null for one that the server has not named
    bool isActivityEnabled(int type) const;
    std::vector<int> getValidActivityIds() const;
    bool isOpen() const;  ///< its button belongs on the screen: the pack is still to come, or something in it runs
    static std::string getRemainTimeStr(std::int64_t seconds);

    bool getSevenDayGiftIsClaimedByDay(int giftId) const;
    int getNewPresentRewardTotalTimes() const;
    bool hasSpinsLeft() const;
    const DB::Struct::Client::RewardData* getSpinPrice() const;  ///< null when the wheel names none
    bool canPaySpin() const;
    bool getExploreIsClaimedById(int taskId) const;
    int getExploreProgress(const ExploreTask& task) const;
    bool getForceTaskIsFinishById(int taskId) const;
    int getForceTaskProgByGoalType(int goalType) const;

    // Whether its goal is met.
    bool isCanClaim(const Gift& gift) const;
    bool isCanClaim(const ExploreTask& task) const;
    bool isCanClaim(const BoardTask& task) const;

    // Whether there is something to take.
    bool checkNoticeSevenDayGift() const;
    bool checkNoticeNewPresent() const;
    bool checkNoticeExplore() const;
    bool checkNoticeTjddd() const;
    bool checkNotice(int type) const;
    bool checkMainUIIconNotice() const;
    void updateMainIcon();

    void askForProgress();
    static void send11032(int giftId, Done done);
    static void send11042(Done done);
    static void send11062(int taskId, Done done);
    static void send11072(int taskId, Done done);

private:
    std::vector<engine::Subscription> listeners_;
};
