#pragma once

#include "battle/characters/FieldEffect.h"

/// Shows the drop of a dead monster. The character itself grants it.
class DropResObject : public FieldEffect {
public:
    static DropResObject* create() { return engine::make<DropResObject>(); }
    static void show(const CharObject& target, int itemId);  ///< uses a free one, if any

    void showEffect(const CharObject& target, int itemId);
};
