#include "battle/characters/FieldEffect.h"

#include "battle/characters/CharObject.h"
#include "battle/characters/SpineManager.h"
#include "ui/FigureSounds.h"

using namespace engine;

void FieldEffect::reset()
{
    FieldObject::reset();
    if (animation_) std::exchange(animation_, nullptr)->remove();
}

Skeleton* FieldEffect::play(const CharObject& target, std::string_view folder, std::string_view skin, std::string_view animation)
{
    reset();
    Skeleton* skeleton = SpineManager::getInstance()->getAnimation(folder);
    if (!skeleton || !skeleton->play(animation, false)) return nullptr;
    skeleton->setSkin(skin);
    skeleton->onEvent(ui::playSoundsOf(skeleton));
    skeleton->onComplete([this](const Playback&) { reset(); });
    addChild(skeleton, 0, folder);

    setActiveType(ActiveType::Spawn);
    setPosition(target.getPosition());
    setGroundZOrder();
    setVisible(true);
    return animation_ = skeleton;
}
