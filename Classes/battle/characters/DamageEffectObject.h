#pragma once

#include "battle/characters/DamageController.h"
#include "foundation/FieldObject.h"

namespace engine {
class Text;
}

/// A number that hops away from a monster that was hit. "Pooled" while free, "Spawn" while shown.
class DamageEffectObject : public FieldObject {
public:
    static DamageEffectObject* create() { return engine::make<DamageEffectObject>(); }
    static void show(const CharObject& target, const DamageData& hit, engine::Color color);  ///< uses a free one, if any

    void spawnEffect(const CharObject& target, const DamageData& hit, engine::Color color, int fontSize = 24);  ///< never on heroes

    bool init() override;
    void reset() override;

private:
    engine::Text* label_ = nullptr;
};
