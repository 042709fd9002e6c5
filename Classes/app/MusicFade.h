#pragma once

#include "engine/action/Action.h"

/// Raises the music from silence to a volume. One that is cut off with its scene makes no later track quieter.
class MusicFade : public engine::TimedAction {
public:
    static MusicFade* create(float seconds, float volume) { return engine::make<MusicFade>(seconds, volume); }
    bool init(float seconds, float volume);

    void update(float progress) override;
    MusicFade* clone() const override;

private:
    float volume_ = 0;
};
