#pragma once

#include "app/TimeEventDelegate.h"
#include "engine/scene/Component.h"

/// Measures how long a battle has been running. Every play scene has one; the time survives a scene change.
class TimeEventComponent : public engine::Component, public TimeEventDelegate {
public:
    static TimeEventComponent* create() { return engine::make<TimeEventComponent>(); }
    bool init() override;

    void startPlayTime() { playing_ = true; }
    void stopPlayTime() { playing_ = false; }
    void resetPlayTime();
    void savePlayTime();
    float getPlayTime() const { return playTime_; }  ///< seconds

    void onAdd() override;
    void onRemove() override;
    void timeUpdate(float seconds) override;

private:
    bool playing_ = false;
    float playTime_ = 0;
};
