#pragma once

#include <cstdint>
#include <string>

/// Who shows an ad.
struct AdPlatform {
    enum : int { None = 0, AdMob = 1, UnityAds = 2, Host = 3 };
};

/// What an ad pays for. Shop products name further types of their own.
struct AdType {
    enum : int { None = 0, OfflineReward = 2, FreeRuby = 3, StageResult = 4, FreeDraw = 5, TreasureTicket = 6, Wagon = 19 };
};

namespace DB::Struct {

struct AdvertiseData {
    int Id = 0;
    int LimitTime = 0;  ///< minutes between two views
    int AdvType = 0;
    int RewardLimit = 0;  ///< views a day; 0 is no limit
    int ItemId = 0;
    int ItemCategory = 0;
    int Quantity = 0;
    std::string Icon;
    std::string ProductIconRes;
    std::string PurchaseIconRes;
    std::string NameKr;
    std::string Description;
    std::string EventName;  ///< of the analytics event after a view

    // The player's views. The controller brings these up to date whenever it hands the record out.
    int RewardCount = 0;          ///< today
    std::int64_t TimeUpdate = 0;  ///< of the last one; 0 for never
    std::int64_t CoolTimeLeft = 0;
    bool CoolTimeOver = true;

    bool isUsedUp() const { return RewardLimit != 0 && RewardCount >= RewardLimit; }
};

}  // namespace DB::Struct
