#pragma once

#include "app/TimeEventDelegate.h"
#include "engine/scene/Node.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// The countdown of a boss fight, which is lost when it runs out. Its origin is the middle of the bar's lower edge.
class BossTimeBar : public engine::Node, public TimeEventDelegate {
public:
    static BossTimeBar* create() { return engine::make<BossTimeBar>(); }
    bool init() override;

    void start();
    void stop();
    void reset();  ///< stops it, and sets the full time of the running mode

    void setRelayBossArrowVisible();  ///< shows how soon a stage boss must fall to start a relay, if one can start

    void timeUpdate(float seconds) override;
    void onExit() override { stop(); }

private:
    void updateUI();

    float limit_ = 0;
    float left_ = 0;
    engine::LoadingBar* bar_ = nullptr;
    engine::Node* clock_ = nullptr;
    engine::Node* arrow_ = nullptr;
    engine::Text* time_ = nullptr;
};
