#pragma once

#include "foundation/KorvoObject.h"

/// The monster of the treasure mini-games.
class DungeonObject : public KorvoObject {
public:
    static DungeonObject* create() { return engine::make<DungeonObject>(); }
    void reset() override;
};
