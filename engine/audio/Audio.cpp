/*
 * Keeps the id, volume and state of each sound and passes the work to an AudioDevice, which is
 * opened on first use. Sounds outlive the device: closeDevice() marks them as cut off, unpaused
 * effects then end at the next poll, and continueMusic() starts the track again on the next
 * device. Ends are found by a poll that posts itself again as long as a sound can end, so a change
 * that lets a sound end must call pollNextFrame().
 */
#include "engine/audio/Audio.h"

#include "engine/audio/SilentAudio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Timing.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

namespace engine {

namespace {

constexpr double kEcho = 0.08;  // seconds; starting an effect again within this time would only make it louder

struct Sound {
    std::string file;
    float volume = 1;
    bool loop = false;
    bool paused = false;
    bool cutOff = false;  // because its device was closed
    Callback<void(int, const std::string&)> onFinish{};

    // Looping and paused sounds aren't polled, so a paused sound can't be taken for an ended one.
    bool willEnd() const { return !loop && !paused; }
};

struct State {
    std::unique_ptr<AudioDevice> device;
    bool silent = false;
    bool resting = false;
    bool failed = false;  ///< the machine's device couldn't be opened
    std::map<int, Sound> sounds;
    std::map<std::string, double, std::less<>> begun;   ///< when each effect last began
    std::map<std::string, double, std::less<>> places;  ///< where each track was stopped, in seconds
    std::set<std::string, std::less<>> preloaded;
    // Never reset, so an old id can't reach a newer sound.
    int nextId = 0;
    int musicId = -1;
    std::weak_ptr<bool> nextPoll;  ///< lives as long as the posted call
};

State& state()
{
    static State one;
    return one;
}

// Opens a device if there is none. With silence or rest, or if the machine's device can't be
// opened, SilentAudio takes its place, so callers needn't check. A new device knows nothing yet,
// so the preloaded effects are passed to it again.
AudioDevice& device()
{
    auto& device = state().device;
    if (device) return *device;
    if (!state().silent && !state().resting) {
        device = openMixerAudio();
        state().failed = !device;
    }
    if (!device) device = std::make_unique<SilentAudio>();
    for (const std::string& file : state().preloaded) device->preload(file);
    return *device;
}

/// A sound that was cut off ends as if there were no device.
AudioDevice& deviceOf(const Sound& sound)
{
    static SilentAudio none;
    return sound.cutOff ? none : device();
}

Sound* soundOf(int id)
{
    const auto found = state().sounds.find(id);
    return found == state().sounds.end() ? nullptr : &found->second;
}

std::vector<int> allIds()
{
    std::vector<int> ids;
    for (const auto& [id, sound] : state().sounds) ids.push_back(id);
    return ids;
}

float clampVolume(float volume) { return volume > 0 ? std::min(volume, 1.f) : 0; }

bool isThere(std::string_view file)
{
    if (Files::exists(file)) return true;
    log::once("no sound %s", file);
    return false;
}

void keepPlace(const Sound& music)
{
    // Music that is cut off isn't on this device, so its stored place must not be overwritten.
    if (music.loop && !music.cutOff) state().places[music.file] = device().getMusicPlace();
}

double placeOf(const Sound& music)
{
    const auto found = state().places.find(music.file);
    return music.loop && found != state().places.end() ? found->second : 0;
}

/// The music continues when the next device is opened.
void closeDevice()
{
    // The place is read first: once a sound is marked as cut off, keepPlace() ignores it.
    if (const Sound* music = soundOf(state().musicId)) keepPlace(*music);
    for (auto& [id, sound] : state().sounds) sound.cutOff = true;
    state().device.reset();
}

void continueMusic()
{
    const int id = state().musicId;
    Sound* music = soundOf(id);
    if (!music) return;
    music->cutOff = !device().startMusic(id, music->file, music->loop, music->volume, placeOf(*music));
    // startMusic() begins to play, so a paused track has to be paused again.
    if (music->paused) deviceOf(*music).setPaused(id, true);
}

void reportEnded()
{
    // Goes through a copy of the ids, because listeners may start and stop sounds.
    for (const int id : allIds()) {
        const Sound* sound = soundOf(id);  // an earlier listener may have stopped it
        if (!sound || !sound->willEnd() || deviceOf(*sound).poll(id)) continue;
        // stop() erases the entry, so it is copied first. The listener runs last and may start the
        // next track at once.
        const Sound ended = *sound;
        Audio::stop(id);
        ended.onFinish(id, ended.file);
    }
}

/// The device is polled once per frame and never calls back, so none of our code runs on its thread.
void pollNextFrame()
{
    if (!state().nextPoll.expired()) return;
    if (std::ranges::none_of(state().sounds, [](const auto& entry) { return entry.second.willEnd(); })) return;
    const auto posted = std::make_shared<bool>();
    state().nextPoll = posted;
    post([posted] {
        // The running call still holds the flag, so without this it would look pending and
        // pollNextFrame() would post nothing.
        state().nextPoll.reset();
        reportEnded();
        pollNextFrame();
    });
}

int remember(int id, Sound sound)
{
    state().sounds.emplace(id, std::move(sound));
    pollNextFrame();
    return id;
}

void setAllPaused(bool paused)
{
    for (auto& [id, sound] : state().sounds)
        if (std::exchange(sound.paused, paused) != paused) deviceOf(sound).setPaused(id, paused);
    pollNextFrame();
}

}  // namespace

int Audio::playMusic(std::string_view file, bool loop, float volume)
{
    // The old track's place is stored before placeOf() looks for the new one's, so the same
    // looping track continues when it is played again. The old track stops even if the new file is
    // missing.
    stop(state().musicId);
    if (!isThere(file)) return -1;
    if (state().failed || device().isLost()) closeDevice();  // it may be free again, for example after a phone call
    const Sound sound{std::string(file), clampVolume(volume), loop};
    const int id = state().nextId++;
    if (!device().startMusic(id, sound.file, loop, sound.volume, placeOf(sound))) return -1;
    state().musicId = id;
    return remember(id, sound);
}

int Audio::playEffect(std::string_view file, float volume)
{
    // Music doesn't count. The limit is also the number of mixer channels, so startEffect() finds
    // a free one.
    const auto effects = state().sounds.size() - state().sounds.count(state().musicId);
    if (effects >= AudioDevice::kEffectsAtOnce || !isThere(file)) return -1;
    const double now = Clock::seconds();
    const auto [begun, isFirst] = state().begun.try_emplace(std::string(file), now);
    // A refused start doesn't move the time: after one at 1.00 s, another at 1.05 s is refused,
    // and one at 1.09 s plays.
    if (!isFirst && now - begun->second < kEcho) return -1;
    begun->second = now;
    if (device().isLost()) {
        closeDevice();
        continueMusic();
    }
    const Sound sound{std::string(file), clampVolume(volume)};
    const int id = state().nextId++;
    device().startEffect(id, sound.file, sound.volume);
    return remember(id, sound);
}

void Audio::stop(int id)
{
    const Sound* sound = soundOf(id);
    if (!sound) return;
    if (id == state().musicId) keepPlace(*sound);
    deviceOf(*sound).stop(id);
    state().sounds.erase(id);
}

void Audio::stopAll()
{
    for (const int id : allIds()) stop(id);
}

void Audio::setVolume(int id, float volume)
{
    Sound* sound = soundOf(id);
    if (!sound) return;
    sound->volume = clampVolume(volume);
    deviceOf(*sound).setVolume(id, sound->volume);
}

float Audio::getVolume(int id)
{
    const Sound* sound = soundOf(id);
    return sound ? sound->volume : 0;
}

bool Audio::isLooping(int id)
{
    const Sound* sound = soundOf(id);
    return sound && sound->loop;
}

bool Audio::isPlaying(int id)
{
    const Sound* sound = soundOf(id);
    return sound && !sound->paused;
}

void Audio::pauseAll() { setAllPaused(true); }

void Audio::resumeAll() { setAllPaused(false); }

void Audio::onFinish(int id, Callback<void(int, const std::string&)> listener)
{
    if (Sound* sound = soundOf(id)) sound->onFinish = std::move(listener);
}

void Audio::preloadEffect(std::string_view file)
{
    if (isThere(file) && state().preloaded.emplace(file).second) device().preload(std::string(file));
}

void Audio::dropCache()
{
    state().preloaded.clear();
    state().places.clear();
    // Doesn't call device(), which would open one just to empty it.
    if (state().device) state().device->dropCache();
}

void Audio::rest()
{
    if (state().silent || std::exchange(state().resting, true)) return;
    closeDevice();
}

void Audio::wake()
{
    if (!std::exchange(state().resting, false)) return;
    // Closes the silent device that may have been opened during the rest, so that device() tries
    // the real one.
    closeDevice();
    device();
    continueMusic();
}

void Audio::useSilence(bool on)
{
    useDevice(nullptr);
    state().silent = on;
}

void Audio::useDevice(std::unique_ptr<AudioDevice> device)
{
    // The sounds must stop while the device that plays them is still there.
    stopAll();
    state().begun.clear();
    state().places.clear();
    state().resting = state().failed = false;
    state().device = std::move(device);
}

}  // namespace engine
