/*
 * Copies a hero's stat changes into the character's own stats while linked.
 */
#include "battle/characters/CharBaseStat.h"

void CharBaseStat::linkHeroClass(STAT::SetStatDelegate* hero)
{
    if (!hero || !heroLife_.expired()) return;
    hero_ = hero;
    heroLife_ = hero->getLife();
    hero->addSetStatDelegate(this);
}

void CharBaseStat::changeStat(STAT::Group group, int type, FloatsInteger value, bool)
{
    if (group == getGroup()) setStatValue(type, value);
}

void CharBaseStat::resetStatValue()
{
    // heroLife_ shows whether hero_ still exists; a destroyed hero must not be called.
    if (!std::exchange(heroLife_, {}).expired()) hero_->removeSetStatDelegate(this);
    CharStatInterface::resetStatValue();
}
