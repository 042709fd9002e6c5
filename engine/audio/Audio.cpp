#include "engine/audio/Audio.h"

#include "engine/audio/SilentAudio.h"
#include "engine/core/Log.h"
#include "engine/scene/Timing.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <map>
#include <vector>

namespace engine {

namespace {

struct Sound {
    std::string file;
    float volume = 1;
    bool loop = false;
    bool paused = false;
    Callback<void(int, const std::string&)> onFinish{};

    bool willEnd() const { return !loop && !paused; }
};

struct State {
    std::unique_ptr<AudioDevice> device;
    bool silent = false;
    std::map<int, Sound> sounds;
    int nextId = 0;
    int musicId = -1;
    std::weak_ptr<bool> nextPoll;  ///< lives as long as the posted call does
};

State& state()
{
    static State one;
    return one;
}

AudioDevice& device()
{
    auto& device = state().device;
    if (!device && !state().silent) device = openMixerAudio();
    if (!device) device = std::make_unique<SilentAudio>();
    return *device;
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

void reportEnded()
{
    for (const int id : allIds()) {
        const Sound* sound = soundOf(id);  // an earlier listener may have stopped it
        if (!sound || !sound->willEnd() || device().poll(id)) continue;
        const Sound ended = *sound;
        Audio::stop(id);
        ended.onFinish(id, ended.file);
    }
}

/// The device is asked once a frame and never calls back, so nothing of ours runs on its thread.
void pollNextFrame()
{
    if (!state().nextPoll.expired()) return;
    if (std::ranges::none_of(state().sounds, [](const auto& entry) { return entry.second.willEnd(); })) return;
    const auto posted = std::make_shared<bool>();
    state().nextPoll = posted;
    post([posted] {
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
        if (std::exchange(sound.paused, paused) != paused) device().setPaused(id, paused);
    pollNextFrame();
}

}  // namespace

int Audio::playMusic(std::string_view file, bool loop, float volume)
{
    stop(state().musicId);
    if (!isThere(file)) return -1;
    const Sound sound{std::string(file), clampVolume(volume), loop};
    const int id = state().nextId++;
    if (!device().startMusic(id, sound.file, loop, sound.volume)) return -1;
    state().musicId = id;
    return remember(id, sound);
}

int Audio::playEffect(std::string_view file, float volume)
{
    const auto effects = state().sounds.size() - state().sounds.count(state().musicId);
    if (effects >= AudioDevice::kEffectsAtOnce || !isThere(file)) return -1;
    const Sound sound{std::string(file), clampVolume(volume)};
    const int id = state().nextId++;
    device().startEffect(id, sound.file, sound.volume);
    return remember(id, sound);
}

void Audio::stop(int id)
{
    if (state().sounds.erase(id)) device().stop(id);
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
    device().setVolume(id, sound->volume);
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
    if (isThere(file)) device().preload(std::string(file));
}

void Audio::dropCache()
{
    if (state().device) state().device->dropCache();
}

void Audio::useSilence(bool on)
{
    stopAll();
    state().device.reset();
    state().silent = on;
}

void Audio::useDevice(std::unique_ptr<AudioDevice> device)
{
    stopAll();
    state().device = std::move(device);
}

}  // namespace engine
