#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"
#include "hero/model/HeroData.h"
#include "items/data/ItemData.h"

/// The player's heroes.
class KorvoHeroClassManager : public Singleton<KorvoHeroClassManager> {
public:
    void itemSyncEquip(int /*heroId*/, DB::Struct::Item::UserData*, bool /*release*/) { PENDING("the player's heroes"); }

    /// Of all owned heroes together.
    int getHeroesStoneQuantity() const
    {
        PENDING("the player's heroes");
        return 0;
    }
    /// Null when the player has no such hero.
    DB::Struct::Hero::UserData* getHeroData(int /*heroId*/)
    {
        PENDING("the player's heroes");
        return nullptr;
    }
};
