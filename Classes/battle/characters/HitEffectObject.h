#pragma once

#include "battle/characters/FieldEffect.h"

/// An animation of the effect table on a character that was hit. Low detail shows none.
class HitEffectObject : public FieldEffect {
public:
    static HitEffectObject* create() { return engine::make<HitEffectObject>(); }
    static void show(const CharObject& target, int effectId, std::string_view skin = {});  ///< with a free one, if there is any

    void showEffect(const CharObject& target, int effectId, std::string_view skin = {});
};
