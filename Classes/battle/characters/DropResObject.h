#pragma once

#include "battle/characters/FieldEffect.h"

/// What a dead monster drops. It only shows; the character grants.
class DropResObject : public FieldEffect {
public:
    static DropResObject* create() { return engine::make<DropResObject>(); }
    static void show(const CharObject& target, int itemId);  ///< with a free one, if there is any

    void showEffect(const CharObject& target, int itemId);
};
