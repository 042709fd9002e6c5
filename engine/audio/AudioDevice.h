#pragma once

#include <memory>
#include <string>

namespace engine {

/// Plays sounds. Audio keeps their ids and states, and only passes ids that have been started and not yet stopped.
class AudioDevice {
public:
    static constexpr int kEffectsAtOnce = 64;

    virtual ~AudioDevice() = default;

    /// Starts at a position in seconds, with a fade-in unless that is the beginning. False if the file is damaged.
    virtual bool startMusic(int id, const std::string& file, bool loop, float volume, double from) = 0;
    virtual double getMusicPlace() = 0;
    virtual void startEffect(int id, const std::string& file, float volume) = 0;
    virtual void stop(int id) = 0;
    virtual void setVolume(int id, float volume) = 0;
    virtual void setPaused(int id, bool paused) = 0;
    virtual bool poll(int id) = 0;  ///< called once per frame unless it is paused or looping; false when it has ended

    virtual void preload(const std::string& file) = 0;
    virtual void dropCache() = 0;
    virtual bool isLost() const { return false; }  ///< it was unplugged, and only a new device can play sounds
};

std::unique_ptr<AudioDevice> openMixerAudio();  ///< null without a sound device

}  // namespace engine
