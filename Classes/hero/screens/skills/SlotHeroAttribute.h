#pragma once

#include "engine/ui/Layout.h"
#include "hero/model/HeroData.h"

class AnimComponent;
namespace engine {
class Sprite;
class Text;
}  // namespace engine

/// One attribute of a hero: its stat, its rank and bonus, and the hero level at which it grows next. It flashes when it grows.
class SlotHeroAttribute : public engine::Layout {
public:
    using Attribute = DB::Struct::Hero::AttributeData;

    static SlotHeroAttribute* create(engine::Size size);
    void setData(const Attribute* attribute);  ///< null hides it

private:
    void createUI();
    void showTooltip() const;
    void playAnimation();

    const Attribute* attribute_ = nullptr;
    int level_ = 0;
    engine::Sprite* icon_ = nullptr;
    engine::Sprite* target_ = nullptr;
    engine::Text* rank_ = nullptr;
    engine::Text* bonus_ = nullptr;
    engine::Text* next_ = nullptr;
    AnimComponent* flash_ = nullptr;
};
