#pragma once

#include "engine/core/Callback.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class AudioDevice;

/// Sounds by id. Stale ids are harmless everywhere.
class Audio {
public:
    /// Streams one track and stops the one before. One that loops goes on where it was stopped. −1 when missing.
    static int playMusic(std::string_view file, bool loop, float volume = 1);
    static int playEffect(std::string_view file, float volume = 1);  ///< −1 when missing, or when the same one has just begun
    static void stop(int id);
    static void stopAll();
    static void setVolume(int id, float volume);  ///< 0 to 1
    static float getVolume(int id);
    static bool isLooping(int id);
    static bool isPlaying(int id);  ///< false while it is held
    static void pauseAll();         ///< holds what sounds now; what starts later is heard
    static void resumeAll();
    static void onFinish(int id, Callback<void(int id, const std::string& file)> listener);  ///< when it has ended by itself
    static void preloadEffect(std::string_view file);
    static void dropCache();
    static void rest();                                          ///< closes the device while nothing can be heard; effects end, music waits
    static void wake();                                          ///< opens it again, or else with the next track
    static void useSilence(bool on);                             ///< same ids and states, no device; stops what sounds
    static void useDevice(std::unique_ptr<AudioDevice> device);  ///< in place of the machine's; stops what sounds
};

}  // namespace engine
