#pragma once

#include "foundation/FieldObject.h"

/// An animation on a character that was hit. Free as "Pooled", "Spawn" while it shows.
class HitEffectObject : public FieldObject {
public:
    static HitEffectObject* create() { return engine::make<HitEffectObject>(); }
};
