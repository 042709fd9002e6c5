/*
 * Plays an effect by its number; None stays silent.
 */
#include "ui/Sound.h"

#include "app/AudioManager.h"

void ui::play(Sound sound)
{
    if (sound != Sound::None) AudioManager::getInstance()->playSound(int(sound));
}
