#pragma once

#include "battle/characters/DamageController.h"
#include "foundation/FieldObject.h"

namespace engine {
class Text;
}

/// A number that hops away from a monster that was hit. Free as "Pooled", "Spawn" while it shows.
class DamageEffectObject : public FieldObject {
public:
    static DamageEffectObject* create() { return engine::make<DamageEffectObject>(); }
    static void show(const CharObject& target, const DamageData& hit, engine::Color color);  ///< with a free one, if there is any

    void spawnEffect(const CharObject& target, const DamageData& hit, engine::Color color, int fontSize = 24);  ///< never on heroes

    bool init() override;
    void reset() override;

private:
    engine::Text* label_ = nullptr;
};
