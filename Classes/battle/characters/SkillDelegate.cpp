#include "battle/characters/SkillDelegate.h"

#include <algorithm>

void SkillDelegate::setSkillDelegate(SkillDelegate* peer)
{
    if (!peer || std::ranges::count(peers_, peer) > 0) return;
    peers_.push_back(peer);
    peer->peers_.push_back(this);
}

void SkillDelegate::removeSkillDelegate(SkillDelegate* peer)
{
    if (std::erase(peers_, peer) > 0) std::erase(peer->peers_, this);
}

void SkillDelegate::clearDelegate()
{
    while (!peers_.empty()) removeSkillDelegate(peers_.back());
}

void SkillDelegate::onTimeDelegate(float elapsed)
{
    for (SkillDelegate* peer : peers_) peer->timeUpdate(elapsed);
}

void SkillDelegate::onState(bool ready)
{
    for (SkillDelegate* peer : peers_) peer->changeState(ready);
}

void SkillDelegate::onDirectUseSkill()
{
    for (SkillDelegate* peer : peers_) peer->directUseSkill();
}
