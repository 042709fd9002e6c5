#pragma once

#include "foundation/FieldObject.h"

/// A number that floats over a character that was hit. Free as "Pooled", "Spawn" while it shows.
class DamageEffectObject : public FieldObject {
public:
    static DamageEffectObject* create() { return engine::make<DamageEffectObject>(); }
};
