#pragma once

#include "data/ContentData.h"
#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "items/data/RewardList.h"

#include <cstdint>

namespace DB::Struct {
struct VIPData;
}

enum class AdventureType : std::int16_t { Normal = 1, Vip = 2 };

/// The adventure pass: milestones along the zones, each with a reward for all and one for the owners of the pass.
class AdventureManager : public Singleton<AdventureManager> {
public:
    using Milestone = DB::Struct::AdventureData;
    using Milestones = std::vector<Milestone*>;
    using Rewarded = engine::Callback<void(Milestone*)>;  ///< null when nothing was paid
    using Done = engine::Callback<void(int code)>;

    void addAdventureList(const Milestones& milestones) { milestones_ = milestones; }
    const Milestones& getAdventureList() const { return milestones_; }  ///< by zone
    Milestone* getAdventureData(int zone) const { return find(&DB::Struct::ContentData::Zone, zone); }
    Milestone* getAdventureDataByID(int contentId) const { return find(&DB::Struct::ContentData::ContentId, contentId); }
    Milestone* getAdventureDataByNo(int contentNo) const { return find(&DB::Struct::ContentData::ContentNo, contentNo); }

    void setAdventurePathVIPData(const DB::Struct::VIPData* pass) { pass_ = pass; }
    const DB::Struct::VIPData* getAdventurePathVipData() const { return pass_; }
    bool hasPass() const;

    // Whether there is a reward that the player has not taken; the last also asks for the zone.
    bool isNormalRewradCollect(const Milestone* milestone) const;
    bool isVipRewradCollect(const Milestone* milestone) const;
    bool isCollectAdventure(AdventureType track, const Milestone* milestone, int zone) const;

    void rewardAdventure(AdventureType track, int contentNo, Rewarded done);  ///< the asker shows it: collectAdventureReward()
    bool isEnabledCollectRewardAll() const { return !getCollectable().empty(); }
    void rewardAdventureAll(Done done);  ///< 0, or -1 when there was nothing or one was refused
    bool isAdventureCollectAll() const { return collectingAll_; }

    // What the answers have paid waits here until it is shown, which grants it.
    void addAdventureReward(int category, int itemId, const std::string& quantity, int id) { rewards_.add(category, itemId, quantity, id); }
    const RewardList& getAdventureReward() const { return rewards_; }
    void clearAdventureReward() { rewards_.clear(); }
    void collectAdventureReward();

    void dailyReset() { *this = {}; }

private:
    struct Claim {
        AdventureType track;
        int contentNo;
    };

    Milestone* find(int DB::Struct::ContentData::*member, int value) const;
    std::vector<Claim> getCollectable() const;
    void rewardEach(std::vector<Claim> claims, Done done);
    void endRun();

    const DB::Struct::VIPData* pass_ = nullptr;
    Milestones milestones_;
    RewardList rewards_;
    bool collectingAll_ = false;
};
