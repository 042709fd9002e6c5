#pragma once

#include "foundation/Singleton.h"
#include "purchase/packs/Offers.h"

struct FundTaskData {
    int id = 0;
    int type = 0;  ///< of its fund
    int sort = 0;
    int goalType = 0;
    int goalQuantity = 0;  ///< the zone to reach
    offers::Rewards rewards;
};

/// The two growth funds: once bought, each pays a reward whenever the player reaches the zone of one of its tasks.
class FundController : public Singleton<FundController> {
public:
    static constexpr int kTypes[] = {1, 2};

    struct BuyInfo {
        int Type = 0;
        int Id = 0;
        std::vector<int> ClaimedIds = {};
    };

    const std::vector<FundTaskData>& getTasks() const { return tasks_; }  ///< of both funds, in their order
    const BuyInfo* getBuyInfoByType(int type) const;                      ///< null until it is bought
    bool isClaimed(int taskId) const;
    static bool isReached(const FundTaskData& task);
    bool isCanClaim(int type) const;
    bool isClaimAllRewards() const;
    void checkNotice() const;

    // offers::kBuyInfoEvent follows both.
    static void claim(const BuyInfo& fund, int taskId);
    static void req11004(offers::Wait wait = offers::Wait::InBackground);

    void handle10136(const engine::json::Value& list);  ///< sent with every login, or pushed
    void reset() { *this = {}; }

private:
    void onFundBuyInfoReply(const engine::json::Value& data);

    std::vector<FundTaskData> tasks_;
    std::vector<BuyInfo> buyInfos_;
    std::vector<engine::Subscription> listeners_;
};
