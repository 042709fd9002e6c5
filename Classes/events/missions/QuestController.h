#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <string>

/// Daily quests and achievements.
class QuestController : public Singleton<QuestController> {
public:
    bool isCollectAll() const { PENDING("quests"); return false; }   ///< a run over all finished quests is under way
    void addQuestReward(int category, int itemId, const std::string& quantity) { (void)category, (void)itemId, (void)quantity; PENDING("quests"); }
};
