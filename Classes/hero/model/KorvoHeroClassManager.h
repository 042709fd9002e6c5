#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"
#include "hero/model/HeroData.h"

/// The player's heroes.
class KorvoHeroClassManager : public Singleton<KorvoHeroClassManager> {
public:
    int getHeroesStoneQuantity() const { PENDING("the player's heroes"); return 0; }   ///< of all owned heroes together
    DB::Struct::Hero::UserData* getHeroData(int heroId) { (void)heroId; PENDING("the player's heroes"); return nullptr; }   ///< null when the player has no such hero
};
