#pragma once

#include "foundation/FieldObject.h"

/// What a dead monster drops. Free as "Pooled", "Spawn" while it shows.
class DropResObject : public FieldObject {
public:
    static DropResObject* create() { return engine::make<DropResObject>(); }
};
