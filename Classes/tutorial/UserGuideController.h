#pragma once

#include "engine/core/Pending.h"
#include "tutorial/TutorialManager.h"

/// Leads the player's finger over the live screen, step by step.
class UserGuideController : public Singleton<UserGuideController> {
public:
    /// A guide that ends or is skipped claims the tutorial's reward, which reports to `done`.
    void guide(int /*contentId*/, TutorialManager::Done done)
    {
        PENDING("finger guides");
        done(TutorialManager::kNotShown);
    }
};
