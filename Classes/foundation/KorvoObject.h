#pragma once

#include "foundation/FieldObject.h"

/// The base of the actors on the battle field: characters, and the monsters of the mini-games.
class KorvoObject : public FieldObject {
public:
    bool init() override;
    void reset() override;

    PObjectType getObjectType() const { return objectType_; }
    void setObjectType(PObjectType type) { objectType_ = type; }
    IdentityType getIdentityType() const { return identityType_; }
    void setIdentityType(IdentityType side) { identityType_ = side; }
    CharType getCharType() const { return charType_; }
    void setCharType(CharType type) { charType_ = type; }

private:
    PObjectType objectType_ = PObjectType::None;
    IdentityType identityType_ = IdentityType::None;
    CharType charType_ = CharType::None;
};

/// Used instead of null where code needs an object.
class KorvoNullObject : public KorvoObject {
public:
    static KorvoNullObject* create() { return engine::make<KorvoNullObject>(); }
    bool init() override;
};
