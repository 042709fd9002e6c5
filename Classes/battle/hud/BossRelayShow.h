#pragma once

#include "engine/ui/Layout.h"

class UIAnimPanel;
class UISideMenuStageAuto;
namespace engine {
class Text;
}

/// What is seen while one stage boss follows another: a banner, the switch of the automatic challenge, and a warp to each next zone.
/// The fight waits for these, so their ends are timed here: a missing skeleton must not stop it.
class BossRelayShow : public engine::Layout {
public:
    using Done = engine::Callback<void()>;

    using Layout::init;
    bool init(engine::Size screen);

    void playBanner(Done done);  ///< done at once when it stands already
    void playWarp(Done done);
    void reset();

private:
    UIAnimPanel* banner_ = nullptr;
    UISideMenuStageAuto* autoButton_ = nullptr;
    UIAnimPanel* warp_ = nullptr;
    engine::Text* zone_ = nullptr;
};
