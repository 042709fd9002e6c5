#pragma once

#include "engine/scene/Events.h"
#include "partner/DBStructActivity.h"

/// The rules of the partner's event pack: which activities are running, what can be claimed in them, and the requests.
class BreltController {
public:
    using Done = engine::Callback<void(int code)>;
    using Gift = DB::Struct::BaseActivitySevenDayGift;
    using ExploreTask = DB::Struct::BaseActivityBlockAdventure;
    using BoardTask = DB::Struct::BaseActivityForgeTask;
    enum ExploreGoal : int { Zone = 7, LoginDays = 10, HeroGrade = 39 };

    static BreltController* getInstance();  ///< subscribes to the events it needs, again after a reset
    void reset();

    const DB::Struct::BaseActivity* getActivityInfo(int type) const;  ///< null if the server hasn't sent it
    bool isActivityEnabled(int type) const;
    std::vector<int> getValidActivityIds() const;
    bool isOpen() const;  ///< whether its button is shown: the pack is yet to be unlocked, or something in it is running
    static std::string getRemainTimeStr(std::int64_t seconds);

    bool getSevenDayGiftIsClaimedByDay(int giftId) const;
    int getNewPresentRewardTotalTimes() const;
    bool hasSpinsLeft() const;
    const DB::Struct::Client::RewardData* getSpinPrice() const;  ///< null if the wheel has none
    bool canPaySpin() const;
    bool getExploreIsClaimedById(int taskId) const;
    int getExploreProgress(const ExploreTask& task) const;
    bool getForceTaskIsFinishById(int taskId) const;
    int getForceTaskProgByGoalType(int goalType) const;

    // Whether the goal is met.
    bool isCanClaim(const Gift& gift) const;
    bool isCanClaim(const ExploreTask& task) const;
    bool isCanClaim(const BoardTask& task) const;

    // Whether there is something to claim.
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
