#pragma once

#include "foundation/Singleton.h"
#include "purchase/packs/Offers.h"

#include <span>

/// A pack that is bought once and then pays one reward a day.
struct LoginPack {
    int type;
    int days;
    int shopId;
};
inline constexpr LoginPack kLoginPacks[] = {{1, 3, 30100001}, {2, 7, 30100002}, {3, 7, 30100003}, {4, 7, 30100004}};
inline constexpr std::span<const LoginPack> kFirstChargePacks{kLoginPacks, 2};
inline constexpr std::span<const LoginPack> kValuePacks{kLoginPacks + 2, 2};

/// The four login packs: their rewards, whether they are bought, and which days are open or claimed.
class FirstChargeRewardController : public Singleton<FirstChargeRewardController> {
public:
    static constexpr const char* kChangedEvent = "on_unlock_info_change";

    struct DayReward {
        int Type = 0;
        int Id = 0;
        int Day = 0;
        offers::Rewards Reward;
    };
    struct UnlockInfo {
        int Id = 0;
        int Type = 0;
        int RewardState = 0;  ///< bit d is set once day d is claimed
        std::int64_t ActivateTimestamp = 0;
    };

    offers::Rewards getRewards(int type, int day) const;
    const UnlockInfo* getUnlockInfoByType(int type) const;  ///< null until it is bought
    bool isUnlockType(int type) const { return getUnlockInfoByType(type) != nullptr; }
    bool getRewardIsUnlockByTypeAndDay(int type, int day) const;
    bool isRewardClaimed(int type, int day) const;
    int getCanClaimDay(int type) const;                 ///< the first day that is open and not claimed, or 0
    std::int64_t getSecondsToNextGift(int type) const;  ///< 0 if a gift can be claimed now, or if none is left

    bool hasOffers() const { return !rewards_.empty(); }
    bool isClaimedAllFirstChargeRewards() const { return isClaimedAll(kFirstChargePacks); }
    bool isClaimedAllSuperValueRewards() const { return isClaimedAll(kValuePacks); }
    void checkNotice() const;
    void checkDays();  ///< whether a pack's next day has begun

    // kChangedEvent follows each of these.
    static void buy(int shopId, engine::Callback<void()> bought = {});
    void claim(int type, int day) const;  ///< does nothing for a day that can't be claimed
    static void askUnlockInfo(offers::Wait wait = offers::Wait::InBackground);

    void setFirstChargeRewardCfg(const engine::json::Value& list);  ///< with every login
    void reset() { *this = {}; }

private:
    bool isClaimedAll(std::span<const LoginPack> packs) const;
    bool isNeedNotice(std::span<const LoginPack> packs) const;
    void onUnlockInfoReply(const engine::json::Value& data);
    std::int64_t countOpenDays() const;

    std::vector<DayReward> rewards_;
    std::vector<UnlockInfo> unlockInfos_;
    std::int64_t openDays_ = 0;  ///< of all packs together
    std::vector<engine::Subscription> listeners_;
};
