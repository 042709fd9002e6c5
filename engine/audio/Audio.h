#pragma once

#include "engine/core/Callback.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class AudioDevice;

/// Sounds by id. Ids of sounds that have ended are ignored.
class Audio {
public:
    /// Plays a track and stops the previous one. A looping track continues where it was stopped. −1 if the file is missing.
    static int playMusic(std::string_view file, bool loop, float volume = 1);
    static int playEffect(std::string_view file, float volume = 1);  ///< −1 if it is missing, or if the same one has just begun
    static void stop(int id);
    static void stopAll();
    static void setVolume(int id, float volume);  ///< 0 to 1
    static float getVolume(int id);
    static bool isLooping(int id);
    static bool isPlaying(int id);  ///< false while it is paused
    static void pauseAll();         ///< pauses all current sounds, but not later ones
    static void resumeAll();
    static void onFinish(int id, Callback<void(int id, const std::string& file)> listener);  ///< called when it has ended by itself
    static void preloadEffect(std::string_view file);
    static void dropCache();
    static void rest();                                          ///< closes the device while nothing can be heard; effects end, music waits
    static void wake();                                          ///< opens it again; if that fails, the next track tries again
    static void useSilence(bool on);                             ///< same ids and states, but no device; stops all sounds
    static void useDevice(std::unique_ptr<AudioDevice> device);  ///< replaces the computer's device; stops all sounds
};

}  // namespace engine
