#include "foundation/KorvoObject.h"

#include "engine/core/Numbers.h"

bool KorvoObject::init()
{
    if (!Node::init()) return false;
    initialize();
    return true;
}

void KorvoObject::reset() { initialize(); }

void KorvoObject::initialize()
{
    setObjectType(PObjectType::None);
    setActiveType(ActiveType::None);
    setIdentityType(IdentityType::None);
    setCharType(CharType::None);
    setPosition(PARKED);
    setOrder(offsetZOrder_);
    setVisible(false);
}

void KorvoObject::setGroundZOrder() { setOrder(engine::clampTo<int>(float(offsetZOrder_) - getPositionY())); }

bool KorvoNullObject::init()
{
    if (!KorvoObject::init()) return false;
    setObjectType(PObjectType::Null);
    return true;
}
