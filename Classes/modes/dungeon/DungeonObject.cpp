/*
 * Resets the monster to a normal dungeon mob at the origin, after the base class has reset itself.
 */
#include "modes/dungeon/DungeonObject.h"

#include "engine/core/Pending.h"

void DungeonObject::reset()
{
    PENDING("its walk and its animations");
    KorvoObject::reset();
    setObjectType(PObjectType::Dungeon);
    setIdentityType(IdentityType::Mob);
    setCharType(CharType::DungeonNormalMob);
    setPosition(0, 0);
    setGroundZOrder();
}
