#pragma once

#include "engine/core/Pending.h"
#include "foundation/Singleton.h"
#include "hero/model/HeroData.h"

/// Which heroes fight and which support, in each mode.
class FormationController : public Singleton<FormationController> {
public:
    /// Brings the hero's entries up to date with the record.
    void syncFormationData(DB::Struct::Hero::UserData* /*hero*/) { PENDING("the party's formation"); }
};
