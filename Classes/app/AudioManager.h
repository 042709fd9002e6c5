#pragma once

#include "engine/core/Value.h"
#include "foundation/Manager.h"

#include <string>
#include <vector>

/// Is told how far the preloading of the effects has come.
class AudioListener {
public:
    virtual void onAudioProgress(int percent) = 0;

protected:
    ~AudioListener() = default;
};

/// Music and effects, with the player's two switches.
class AudioManager : public Manager<AudioManager> {
public:
    enum class SoundType { Music = 0, Effects = 1 };

    void playSound(int id);  ///< an effect by its number in the sound table; 1001 is a tap
    void stopSound();
    void playBGM(const std::string& name, bool loop);  ///< a track by its name in the music list
    void stopBGM();
    void pause();
    void resume();

    bool getSoundOnOff(SoundType type) const;
    void setSoundOnOff(SoundType type, bool on, bool save);
    void setBGMOnOff(bool on, bool save);
    void setSEOnOff(bool on, bool save);
    float getVolume(SoundType type) const;
    void setVolume(SoundType type, float volume);
    void setBGMVolume(float volume);
    void setSEVolume(float volume);
    void setFade(float seconds, float volume);  ///< fades the music in from silence; ends if a volume is set
    void hearBGM(float volume);                 ///< temporarily; the configured volume stays
    void saveParams();

    void preloadBGM();
    void preload(AudioListener* listener);

    int getSplashBgmID() const { return splashId_; }
    void setSplashBgmID(int id) { splashId_ = id; }

    void init();
    void dailyReset() { init(); }

private:
    std::string trackFile(const std::string& name) const;
    void spareDevice() const;
    void finishCallBack(int id);

    int musicId_ = -1;
    int splashId_ = -1;
    std::string track_;  ///< the track to play, even while music is off
    engine::ValueMap musicList_;
    std::vector<int> effectIds_;
    float musicVolume_ = 1;
    float effectsVolume_ = 1;
    bool musicOn_ = true;
    bool effectsOn_ = true;
    bool paused_ = false;
    bool musicPreloaded_ = false;
    bool effectsPreloaded_ = false;
};
