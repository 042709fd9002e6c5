#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct EffectData {
    int Id = 0;
    int AnimNum = 0;  ///< how many of "attack_01", "attack_02", ... it has
    float EffectResize = 1;
    std::string Anim;            ///< the skeleton's folder
    std::string AnimTargetBone;  ///< of the target; its scale is the area over which the effects scatter
};

}  // namespace Struct

/// The effects that animation events and the damage rules name by number.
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
