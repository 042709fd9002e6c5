#pragma once

#include "engine/ui/Layout.h"

class UIAnimPanel;
class UISideMenuStageAuto;
namespace engine {
class Text;
}

/// Shown when one stage boss follows another: a banner, the switch for automatic challenges, and a warp to each next zone.
/// The fight waits for these, so their ends are timed here, because a missing skeleton must not stop it.
class BossRelayShow : public engine::Layout {
public:
    using Done = engine::Callback<void()>;

    using Layout::init;
    bool init(engine::Size screen);

    void playBanner(Done done);  ///< done at once if it is already there
    void playWarp(Done done);
    void reset();

private:
    UIAnimPanel* banner_ = nullptr;
    UISideMenuStageAuto* autoButton_ = nullptr;
    UIAnimPanel* warp_ = nullptr;
    engine::Text* zone_ = nullptr;
};
