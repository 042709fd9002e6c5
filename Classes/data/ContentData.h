#pragma once

#include <string>
#include <vector>

/// The records of the content catalogue. A content is a menu, a tab, a side button or a feature of the game.
namespace DB::Struct {

/// Only contents with such a row are released by zone.
struct ContentLockedData {
    int Id = 0;
    int ContentId = 0;
    int InitalizeLocked = 1;  ///< 0 when it is released
    int AutoRelease = 0;      ///< 1: opens without a notice
    std::string DetailsText;  ///< key of the message shown while it is locked
};

struct ContentData {
    int Id = 0;
    int ContentNo = 0;  ///< its number as a milestone of the adventure pass
    int ContentId = 0;
    int Zone = 0;  ///< the zone that releases it; 0 if it isn't a milestone
    int RewardType = 0;
    std::string ContentName;
    std::string Icon;
    std::string SpineMotion;
    std::string DetailsText;
    std::string DetailsTextInfo;
    std::string Description;
    std::string BGMRes;
    int ItemCategory = 0;
    int RewardItemId = 0;
    int Quantity = 0;
    int VIPRewardId = 0;
    int VIPItemCategory = 0;
    int VIPRewardItemId = 0;
    int VIPRewardQuantity = 0;

    bool isRewarded = false;
    bool isVipRewarded = false;
    ContentLockedData* lockedData = nullptr;

    bool hasReward() const { return Quantity != 0 && RewardType != 0; }
};

/// Common to tutorials and tips.
struct GuideContentData {
    int Id = 0;
    int ContentId = 0;
    int RewardItemId = 0;
    int Quantity = 0;
    std::string AnimRes;  ///< "none" or empty if there is no animation
    std::string TextRes;
    std::string BGMRes;
    std::string DetailsText;
    std::string Description;

    bool isComplete = false;
};

struct TutorialContentData : GuideContentData {};
struct TipContentData : GuideContentData {};

namespace EventContent {

struct RewardData {
    int Id = 0;
    int ContentCompleteId = 0;  ///< the ContentTutorialId of its event
    int ItemId = 0;
    int ItemCategory = 0;
    int Quantity = 0;
    std::string DetailsText;
};

/// An event that rewards the completion of a tutorial.
struct InfoData {
    int Id = 0;
    int ContentTutorialId = 0;
    int Zone = 0;
    std::string ContentName;
    std::string TitleImage;
    std::string BGImage;
    std::string SpineRes;
    std::string DetailsText;

    bool isComplete = false;
    std::vector<RewardData*> rewardList;
};

}  // namespace EventContent

/// One milestone of the adventure pass.
struct AdventureData {
    ContentData* contentData = nullptr;
    ContentData* nextContentData = nullptr;  ///< null for the last
};

}  // namespace DB::Struct
