#include "app/AudioManager.h"

#include "app/LanguageManager.h"
#include "app/MusicFade.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "app/SoundDB.h"
#include "data/DataHelper.h"
#include "engine/audio/Audio.h"
#include "engine/core/Format.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/storage/PropertyList.h"

using engine::Audio;

namespace {

constexpr std::string_view kMusicOn = "is.background.music";
constexpr std::string_view kEffectsOn = "is.soundeffect";
constexpr int kProgressStep = 10;  // percent between two progress reports
constexpr int kFadeTag = 1;        // on the scene

std::string fileOf(const DB::Struct::SoundData& sound)
{
    return sound.isVoice() ? engine::format(sound.Sound, LanguageManager::getInstance()->getLanguageSoundCode()) : sound.Sound;
}

const ResetAtRestart reset(Reset::Application, [] {
    AudioManager::getInstance()->stopBGM();
    AudioManager::getInstance()->dailyReset();
});

}  // namespace

void AudioManager::init()
{
    musicPreloaded_ = effectsPreloaded_ = paused_ = false;
    track_.clear();
    splashId_ = -1;
    musicVolume_ = effectsVolume_ = 1;
    musicOn_ = PlayerPrefs::getInstance()->getForKey(kMusicOn, true);
    effectsOn_ = PlayerPrefs::getInstance()->getForKey(kEffectsOn, true);
    effectIds_.clear();
    Audio::dropCache();
    spareDevice();
}

/// An open device uses power even in silence, so it is closed while nothing can be heard.
void AudioManager::spareDevice() const
{
    const bool isHeard = (musicOn_ && musicVolume_ > 0) || (effectsOn_ && effectsVolume_ > 0);
    isHeard && !paused_ ? Audio::wake() : Audio::rest();
}

void AudioManager::playSound(int id)
{
    if (!effectsOn_) return;
    const auto* sound = DB::table<DB::SoundDB>().find(id);
    if (!sound) return;
    const int effect = Audio::playEffect(fileOf(*sound), effectsVolume_);
    if (effect < 0) return;
    effectIds_.push_back(effect);
    Audio::onFinish(effect, [](int ended, const std::string&) { getInstance()->finishCallBack(ended); });
}

void AudioManager::stopSound()
{
    for (const int id : std::exchange(effectIds_, {})) Audio::stop(id);
}

std::string AudioManager::trackFile(const std::string& name) const
{
    const auto* tracks = engine::find(musicList_, "bg");
    const auto* file = tracks ? engine::find(tracks->getMap(), name) : nullptr;
    return file ? file->asText() : std::string();
}

void AudioManager::playBGM(const std::string& name, bool loop)
{
    track_ = name;
    const auto file = musicOn_ ? trackFile(track_) : std::string();
    if (file.empty()) return;
    Audio::stop(musicId_);
    musicId_ = Audio::playMusic(file, loop, musicVolume_);
    if (musicId_ >= 0) Audio::onFinish(musicId_, [](int ended, const std::string&) { getInstance()->finishCallBack(ended); });
}

void AudioManager::stopBGM() { Audio::stop(musicId_); }

void AudioManager::finishCallBack(int id)
{
    if (id != musicId_)
        std::erase(effectIds_, id);
    else if (!Audio::isLooping(id))
        musicId_ = -1;
}

void AudioManager::pause()
{
    paused_ = true;
    Audio::pauseAll();
    spareDevice();
}

void AudioManager::resume()
{
    paused_ = false;
    Audio::resumeAll();
    spareDevice();
}

bool AudioManager::getSoundOnOff(SoundType type) const
{
    return (type == SoundType::Music && musicOn_) || (type == SoundType::Effects && effectsOn_);
}

void AudioManager::setSoundOnOff(SoundType type, bool on, bool save)
{
    if (type == SoundType::Music) setBGMOnOff(on, save);
    if (type == SoundType::Effects) setSEOnOff(on, save);
}

void AudioManager::setBGMOnOff(bool on, bool save)
{
    musicOn_ = on;
    spareDevice();
    if (save) PlayerPrefs::getInstance()->setForKey(kMusicOn, on);
    if (on)
        playBGM(track_, true);
    else
        stopBGM();
}

void AudioManager::setSEOnOff(bool on, bool save)
{
    effectsOn_ = on;
    spareDevice();
    if (save) PlayerPrefs::getInstance()->setForKey(kEffectsOn, on);
}

void AudioManager::saveParams()
{
    PlayerPrefs::getInstance()->setForKey(kMusicOn, musicOn_);
    PlayerPrefs::getInstance()->setForKey(kEffectsOn, effectsOn_);
}

float AudioManager::getVolume(SoundType type) const
{
    if (type == SoundType::Music) return musicVolume_;
    return type == SoundType::Effects ? effectsVolume_ : 0;
}

void AudioManager::setVolume(SoundType type, float volume)
{
    if (type == SoundType::Music) setBGMVolume(volume);
    if (type == SoundType::Effects) setSEVolume(volume);
}

void AudioManager::setBGMVolume(float volume)
{
    if (auto* scene = engine::Director::getScene()) scene->stopAction(kFadeTag);
    musicVolume_ = volume;
    hearBGM(volume);
    spareDevice();
}

void AudioManager::hearBGM(float volume)
{
    if (musicOn_) Audio::setVolume(musicId_, volume);
}

void AudioManager::setSEVolume(float volume)
{
    effectsVolume_ = volume;
    spareDevice();
    if (!effectsOn_) return;
    for (const int id : effectIds_) Audio::setVolume(id, volume);
}

void AudioManager::setFade(float seconds, float volume)
{
    auto* scene = engine::Director::getScene();
    if (!musicOn_ || !scene) return;
    musicVolume_ = volume;
    spareDevice();
    scene->stopAction(kFadeTag);
    scene->runAction(MusicFade::create(seconds, volume), kFadeTag);
}

void AudioManager::preloadBGM()
{
    if (musicPreloaded_) return;
    if (musicList_.empty()) musicList_ = engine::PropertyList::read("sound/sound.plist");
    // Tracks are streamed: reading the list is all the preparation they need.
    musicPreloaded_ = engine::find(musicList_, "bg") != nullptr;
}

void AudioManager::preload(AudioListener* listener)
{
    if (effectsPreloaded_) return;
    const auto sounds = DB::table<DB::SoundDB>().all();
    const int count = int(sounds.size());
    int next = kProgressStep;
    for (int i = 0; i < count; ++i) {
        Audio::preloadEffect(fileOf(*sounds[i]));
        const int percent = 100 * (i + 1) / count;
        if (percent < next) continue;
        if (listener) listener->onAudioProgress(percent);
        next += kProgressStep;
    }
    effectsPreloaded_ = true;
}
