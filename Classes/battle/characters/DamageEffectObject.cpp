#include "battle/characters/DamageEffectObject.h"

#include "battle/characters/CharMotion.h"
#include "engine/action/Actions.h"
#include "foundation/KorvoObjectController.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

Action* hop(float seconds, float width, float height, int opacity)
{
    return together({jumpBy(seconds, {width, 0}, height, 1), fadeTo(seconds, opacity)});
}

}  // namespace

void DamageEffectObject::show(const CharObject& target, const DamageData& hit, Color color)
{
    if (auto* number = KorvoObjectController::getInstance()->findDamageObject()) number->spawnEffect(target, hit, color);
}

bool DamageEffectObject::init()
{
    label_ = ui::addText(this, "", {.size = 24, .color = Color::red, .at = ui::Place(UIPoint::BottomCenter), .order = 1});
    return true;
}

void DamageEffectObject::reset()
{
    FieldObject::reset();
    label_->stopActions();
    label_->setString("");
    label_->setOpacity(255);
    label_->setScale(1);
}

void DamageEffectObject::spawnEffect(const CharObject& target, const DamageData& hit, Color color, int fontSize)
{
    reset();
    if (target.isHeroSide()) return;
    const Vec2 head = target.getCharMotion()->getHpBarPoint();
    label_->setTextColor(color);
    label_->setFontSize(float(fontSize));
    label_->setPosition(head.x, head.y / 3);
    label_->setString(hit.damage.toString());
    label_->runAction(sequence({scaleTo(0.05f, 1), scaleTo(0.15f, 1.3f), together({scaleTo(0.5f, 0.8f), hop(0.5f, 60, 100, 150)}),
                                hop(0.3f, 30, 50, 50), hop(0.1f, 15, 10, 0), call([this] { reset(); })}));

    setActiveType(ActiveType::Spawn);
    setPosition(target.getPosition());
    setGroundZOrder();
    setVisible(true);
}
