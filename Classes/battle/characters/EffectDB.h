#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct EffectData {
    int Id = 0;
    int AnimNum = 0;  ///< number of its animations "attack_01", "attack_02", ...
    float EffectResize = 1;
    std::string Anim;            ///< the skeleton's folder
    std::string AnimTargetBone;  ///< the target's bone, whose scale is the area for scattering the effects
};

}  // namespace Struct

/// The effects, which animation events and the damage rules refer to by number.
class EffectDB : public UnitData {
public:
    static constexpr Type kType = Effect;

    EffectDB();
    void clear() override { effects_.clear(); }

    const Struct::EffectData* find(int id) const { return effects_.find(id); }

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::EffectData> effects_;
};

}  // namespace DB
