#pragma once

#include <cstdint>
#include <string>

/// The platforms that show ads.
struct AdPlatform {
    enum : int { None = 0, AdMob = 1, UnityAds = 2, Host = 3 };
};

/// What an ad pays for. Shop products use further numbers.
struct AdType {
    enum : int { None = 0, OfflineReward = 2, FreeRuby = 3, StageResult = 4, FreeDraw = 5, TreasureTicket = 6, Wagon = 19 };
};

namespace DB::Struct {

struct AdvertiseData {
    int Id = 0;
    int LimitTime = 0;  ///< minutes between two views
    int AdvType = 0;
    int RewardLimit = 0;  ///< views per day; 0 means no limit
    int ItemId = 0;
    int ItemCategory = 0;
    int Quantity = 0;
    std::string Icon;
    std::string ProductIconRes;
    std::string PurchaseIconRes;
    std::string NameKr;
    std::string Description;
    std::string EventName;  ///< of the analytics event after a view

    // The player's views. The controller updates them whenever it returns the record.
    int RewardCount = 0;          ///< today
    std::int64_t TimeUpdate = 0;  ///< of the last one; 0 if there was none
    std::int64_t CoolTimeLeft = 0;
    bool CoolTimeOver = true;

    bool isUsedUp() const { return RewardLimit != 0 && RewardCount >= RewardLimit; }
};

}  // namespace DB::Struct
