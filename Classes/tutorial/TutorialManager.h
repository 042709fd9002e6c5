#pragma once

#include "data/ContentData.h"
#include "engine/core/Callback.h"
#include "engine/core/Pending.h"
#include "foundation/Singleton.h"

#include <string>

class LayerStillCut;

/// Tutorials, and their rewards that wait to be shown.
class TutorialManager : public Singleton<TutorialManager> {
public:
    void addData(DB::Struct::TutorialContentData*) { PENDING("tutorials"); }
    /// It exists and is still to be played.
    bool isTutorial(int /*contentId*/) const
    {
        PENDING("tutorials");
        return false;
    }
    void showCartoon(DB::Struct::ContentData*, engine::Callback<void(LayerStillCut*)> ended)
    {
        PENDING("cut scenes");
        ended(nullptr);
    }
    /// Skips what plays; false when nothing does.
    bool setRunningAnimationBackButton()
    {
        PENDING("tutorials");
        return false;
    }
    void clearTutorialRewardData() { PENDING("tutorials"); }
    void addTutorialRewardData(int /*category*/, int /*itemId*/, const std::string& /*quantity*/, int /*id*/) { PENDING("tutorials"); }
};
