#pragma once

#include "engine/core/Geometry.h"
#include "tutorial/TutorialManager.h"

/// Leads the player's finger over the live screen, step by step.
class UserGuideController : public Singleton<UserGuideController> {
public:
    /// With a pointer to a Progress: a step has been passed, and the last one has.
    static constexpr std::string_view kStepEvent = "UserGuideStep", kFinishEvent = "UserGuideFinish";
    struct Progress {
        int contentId;
        int step;
    };

    struct Step {
        enum Type : int {
            Skippable = 0,
            Insistent = 1,  ///< a touch beside the rectangle makes it pulse
            TapHint = 2,    ///< for the whole screen: the fight goes on and takes the touches for a moment
            Remark = 3,     ///< a touch anywhere goes on, and reaches nothing below
        };

        int type = Skippable;
        engine::Rect rect;  ///< all 0: the whole screen
        std::string text;
    };
    using Steps = std::vector<Step>;

    UserGuideController() { loadCfgFromJsonFile(); }

    /// A guide that ends or is skipped claims the tutorial's reward, which reports to `done`. Any other end reports kNotShown.
    void guide(int contentId, TutorialManager::Done done);

    void loadCfgFromJsonFile();
    const Steps* getCfgById(int contentId) const;

private:
    std::map<int, Steps> guides_;
};
