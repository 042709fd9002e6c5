#pragma once

#include "engine/action/Action.h"

/// Fades music in from silence to a volume. An interrupted fade doesn't make later tracks quieter.
class MusicFade : public engine::TimedAction {
public:
    static MusicFade* create(float seconds, float volume) { return engine::make<MusicFade>(seconds, volume); }
    bool init(float seconds, float volume);

    void update(float progress) override;
    MusicFade* clone() const override;

private:
    float volume_ = 0;
};
