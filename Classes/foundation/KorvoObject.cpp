#include "foundation/KorvoObject.h"

bool KorvoObject::init()
{
    if (!FieldObject::init()) return false;
    KorvoObject::reset();
    return true;
}

void KorvoObject::reset()
{
    FieldObject::reset();
    setActiveType(ActiveType::None);
    setObjectType(PObjectType::None);
    setIdentityType(IdentityType::None);
    setCharType(CharType::None);
}

bool KorvoNullObject::init()
{
    if (!KorvoObject::init()) return false;
    setObjectType(PObjectType::Null);
    return true;
}
