#pragma once

#include "battle/characters/FieldEffect.h"

/// An animation from the effect table on a character that was hit. Not shown in low detail.
class HitEffectObject : public FieldEffect {
public:
    static HitEffectObject* create() { return engine::make<HitEffectObject>(); }
    static void show(const CharObject& target, int effectId, std::string_view skin = {});  ///< uses a free one, if any

    void showEffect(const CharObject& target, int effectId, std::string_view skin = {});
};
