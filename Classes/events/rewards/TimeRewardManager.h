#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>

/// Some hours of a weekday in the server's calendar, during which a present can be collected once.
struct TimeRewardData {
    int Id = 0;
    int EventDayType = 0;  ///< 0 is Sunday
    int BeginHour = 0;
    int EndHour = 0;
    std::string EventTitle;
    std::int64_t collectedAt = 0;

    bool isToday() const;
    bool isCollected() const;  ///< today
    bool isWaiting() const;    ///< it can be collected now
};

/// Rewards for playing at certain hours.
class TimeRewardManager : public Singleton<TimeRewardManager> {
public:
    static constexpr int kContentId = 20220321;

    // Reasons for a refusal by the server.
    static constexpr int kNotOpen = 1, kCollectedAlready = 7;

    TimeRewardData* getUserData();  ///< the window that is waiting, or else this hour's, its end hour included; may be null
    void checkTimeReward();         ///< sets the notice
    void collectReward(int windowId, engine::Callback<void(int code)> done);  ///< judged by the server's clock

    void syncTimeRewardList(const engine::json::Value& list);
    void syncUserTimeRewardList(const engine::json::Value& list);
    int syncUserTimeRewardData(const engine::json::Value& record);

    void dailyReset() { windows_.clear(); }

private:
    std::map<int, TimeRewardData> windows_;
};
