#pragma once

#include "engine/core/Pending.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "items/data/ItemData.h"

/// What the game does with items, whatever their kind.
class KorvoItemController : public Singleton<KorvoItemController> {
public:
    /// What the player owns under that id, or null.
    DB::Struct::Item::UserData* getUserData(ItemType, [[maybe_unused]] int id) const
    {
        PENDING("the player's items");
        return nullptr;
    }

    void setUserArtifactCount(int /*slots*/) { PENDING("the player's artifacts"); }
    void handle12002(const engine::ValueList& /*rewards*/) { PENDING("the popup of automatic upgrades"); }
};
