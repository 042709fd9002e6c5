#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <string>

/// Daily quests and achievements.
class QuestController : public Singleton<QuestController> {
public:
    /// A run over all finished quests is under way.
    bool isCollectAll() const
    {
        PENDING("quests");
        return false;
    }
    void addQuestReward(int /*category*/, int /*itemId*/, const std::string& /*quantity*/) { PENDING("quests"); }
};
