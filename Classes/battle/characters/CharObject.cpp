#include "battle/characters/CharObject.h"

#include "engine/core/Pending.h"

void CharObject::reset()
{
    PENDING("the character's components and its health bar");
    KorvoObject::reset();
    setObjectType(PObjectType::Char);
    setInfoData({});
    setHp(0);
}

void CharObject::spawn(engine::Vec2 position)
{
    PENDING("the character's components and its health bar");
    setActiveType(ActiveType::Spawn);
    setPosition(position);
    setGroundZOrder();
    setVisible(true);
}

void CharObject::death()
{
    PENDING("the end of its motion, its counters and what it drops");
    setActiveType(ActiveType::Death);
}
