#pragma once

#include "engine/audio/AudioDevice.h"

namespace engine {

/// Used if there is no sound device. Sounds that don't loop end in the next frame.
class SilentAudio : public AudioDevice {
public:
    bool startMusic(int, const std::string&, bool, float, double from) override
    {
        place_ = from;
        return true;
    }
    double getMusicPlace() override { return place_; }
    void startEffect(int, const std::string&, float) override {}
    void stop(int) override {}
    void setVolume(int, float) override {}
    void setPaused(int, bool) override {}
    bool poll(int) override { return false; }
    void preload(const std::string&) override {}
    void dropCache() override {}

private:
    double place_ = 0;
};

}  // namespace engine
