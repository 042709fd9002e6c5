#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Pending.h"
#include "foundation/FloatsInteger.h"
#include "foundation/Singleton.h"

#include <string>

/// What the player earns while the game is closed.
class OffRewardManager : public Singleton<OffRewardManager> {
public:
    /// 0: the server knows how long the player was away; −1: nobody is playing.
    void gameForeground(engine::Callback<void(int code)> done)
    {
        PENDING("the offline reward");
        done(-1);
    }
    /// At the start of the game; `shown` runs only when a reward was waiting.
    void showOffReward(engine::Callback<void(bool granted)> /*shown*/) { PENDING("the offline reward"); }
    void showInGameOffReward() { PENDING("the offline reward"); }  ///< when the time away is long enough

    // The server's rules; times in minutes.
    void setMobRate(int) { PENDING("the offline reward"); }
    void setWoodRate(int) { PENDING("the offline reward"); }
    void setKeyDuration(int) { PENDING("the offline reward"); }
    void setKeyCount(int) { PENDING("the offline reward"); }
    void setKCoinDuration(int) { PENDING("the offline reward"); }
    void setKCoinCount(int) { PENDING("the offline reward"); }
    void setLimitOfftime(int) { PENDING("the offline reward"); }

    void reloadOffReward() { PENDING("the offline reward"); }
    FloatsInteger getRewardWoodOnce() const
    {
        PENDING("the offline reward");
        return {};
    }

    // What the server granted, for the popup.
    void setRewardKey(int /*count*/) { PENDING("the offline reward"); }
    void setRewardKCoin(int /*count*/) { PENDING("the offline reward"); }
    void setRewardWood(const std::string& /*amount*/) { PENDING("the offline reward"); }
};
