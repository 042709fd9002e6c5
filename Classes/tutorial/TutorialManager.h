#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <string>

/// Tutorials, and their rewards that wait to be shown.
class TutorialManager : public Singleton<TutorialManager> {
public:
    void clearTutorialRewardData() { PENDING("tutorials"); }
    void addTutorialRewardData(int category, int itemId, const std::string& quantity, int id) { (void)category, (void)itemId, (void)quantity, (void)id; PENDING("tutorials"); }
};
