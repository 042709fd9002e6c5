#pragma once

#include "engine/core/Geometry.h"
#include "tutorial/TutorialManager.h"

/// Leads the player's finger over the live screen, step by step.
class UserGuideController : public Singleton<UserGuideController> {
public:
    /// Sent after each step and after the last one, with a pointer to a Progress.
    static constexpr std::string_view kStepEvent = "UserGuideStep", kFinishEvent = "UserGuideFinish";
    struct Progress {
        int contentId;
        int step;
    };

    struct Step {
        enum Type : int {
            Skippable = 0,
            Insistent = 1,  ///< a touch beside the rectangle makes it pulse
            TapHint = 2,    ///< for the whole screen: the fight continues and receives the touches for a moment
            Remark = 3,     ///< a touch anywhere continues, and doesn't reach what is below
        };

        int type = Skippable;
        engine::Rect rect;  ///< all 0: the whole screen
        std::string text;
    };
    using Steps = std::vector<Step>;

    UserGuideController() { loadCfgFromJsonFile(); }

    /// When the guide is finished or skipped, it claims the tutorial's reward and `done` gets the result. Otherwise `done` gets kNotShown.
    void guide(int contentId, TutorialManager::Done done);

    void loadCfgFromJsonFile();
    const Steps* getCfgById(int contentId) const;

private:
    std::map<int, Steps> guides_;
};
