/*
 * Sets the music to progress times the target volume at each update: halfway to 0.8 it is 0.4.
 */
#include "app/MusicFade.h"

#include "app/AudioManager.h"

bool MusicFade::init(float seconds, float volume)
{
    volume_ = volume;
    return TimedAction::init(seconds);
}

void MusicFade::update(float progress) { AudioManager::getInstance()->hearBGM(progress * volume_); }

MusicFade* MusicFade::clone() const { return create(getDuration(), volume_); }
