#pragma once

#include <memory>
#include <string>

namespace engine {

/// What makes the sounds heard. Audio keeps their ids and states, and only names ids that were started and not yet stopped.
class AudioDevice {
public:
    static constexpr int kEffectsAtOnce = 64;

    virtual ~AudioDevice() = default;

    /// From a place in seconds, and rising softly unless that is the beginning. False for a damaged file.
    virtual bool startMusic(int id, const std::string& file, bool loop, float volume, double from) = 0;
    virtual double getMusicPlace() = 0;
    virtual void startEffect(int id, const std::string& file, float volume) = 0;
    virtual void stop(int id) = 0;
    virtual void setVolume(int id, float volume) = 0;
    virtual void setPaused(int id, bool paused) = 0;
    virtual bool poll(int id) = 0;  ///< once a frame while it is neither paused nor looping; false when it has ended

    virtual void preload(const std::string& file) = 0;
    virtual void dropCache() = 0;
    virtual bool isLost() const { return false; }  ///< it was unplugged: only a new one is heard
};

std::unique_ptr<AudioDevice> openMixerAudio();  ///< null without a sound device

}  // namespace engine
