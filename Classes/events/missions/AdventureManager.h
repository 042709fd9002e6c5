#pragma once

#include "data/ContentData.h"
#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "items/data/OwedRewards.h"

#include <cstdint>

namespace DB::Struct {
struct VIPData;
}

enum class AdventureType : std::int16_t { Normal = 1, Vip = 2 };

/// The adventure pass: milestones along the zones, each with a reward for everybody and another for owners of the pass.
class AdventureManager : public Singleton<AdventureManager> {
public:
    using Milestone = DB::Struct::AdventureData;
    using Milestones = std::vector<Milestone*>;
    using Rewarded = engine::Callback<void(Milestone*, const OwedRewards&)>;  ///< null if it was refused
    using Done = engine::Callback<void(int code)>;

    void addAdventureList(const Milestones& milestones) { milestones_ = milestones; }
    const Milestones& getAdventureList() const { return milestones_; }  ///< by zone
    Milestone* getAdventureData(int zone) const { return find(&DB::Struct::ContentData::Zone, zone); }
    Milestone* getAdventureDataByID(int contentId) const { return find(&DB::Struct::ContentData::ContentId, contentId); }
    Milestone* getAdventureDataByNo(int contentNo) const { return find(&DB::Struct::ContentData::ContentNo, contentNo); }

    void setAdventurePathVIPData(const DB::Struct::VIPData* pass) { pass_ = pass; }
    const DB::Struct::VIPData* getAdventurePathVipData() const { return pass_; }
    bool hasPass() const;

    // Whether there is a reward that the player hasn't taken; the last one also checks the zone.
    bool isNormalRewradCollect(const Milestone* milestone) const;
    bool isVipRewradCollect(const Milestone* milestone) const;
    bool isCollectAdventure(AdventureType track, const Milestone* milestone, int zone) const;

    void rewardAdventure(AdventureType track, int contentNo, Rewarded done);  ///< the asker shows the reward
    bool isEnabledCollectRewardAll() const { return !getCollectable().empty(); }
    void rewardAdventureAll(Done done);  ///< 0, or -1 if there was nothing to take or a reward was refused

    void dailyReset() { *this = {}; }

private:
    struct Collectable {
        AdventureType track;
        int contentNo;
    };

    Milestone* find(int DB::Struct::ContentData::* member, int value) const;
    std::vector<Collectable> getCollectable() const;

    const DB::Struct::VIPData* pass_ = nullptr;
    Milestones milestones_;
};
