#pragma once

#include "battle/characters/CharObject.h"
#include "engine/scene/Component.h"

/// Base of a character's components. Each reaches its siblings through the character.
class CharBaseComponent : public engine::Component {
public:
    CharObject* getCharOwner() const { return charOwner_; }

    void onAdd() override { charOwner_ = dynamic_cast<CharObject*>(getOwner()); }

private:
    CharObject* charOwner_ = nullptr;
};
