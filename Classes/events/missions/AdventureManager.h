#pragma once

#include "data/ContentData.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <string>

/// The adventure pass and the rewards that wait to be shown.
class AdventureManager : public Singleton<AdventureManager> {
public:
    void addAdventureList(const std::vector<DB::Struct::AdventureData*>&) { PENDING("the adventure pass"); }
    /// A run over all milestones is under way.
    bool isAdventureCollectAll() const
    {
        PENDING("the adventure pass");
        return false;
    }
    void clearAdventureReward() { PENDING("the adventure pass"); }
    void addAdventureReward(int /*category*/, int /*itemId*/, const std::string& /*quantity*/, int /*id*/)
    {
        PENDING("the adventure pass");
    }
};
