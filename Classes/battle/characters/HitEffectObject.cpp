#include "battle/characters/HitEffectObject.h"

#include "app/GameController.h"
#include "battle/characters/CharMotion.h"
#include "battle/characters/EffectDB.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "foundation/KorvoObjectController.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;

void HitEffectObject::show(const CharObject& target, int effectId, std::string_view skin)
{
    if (auto* effect = KorvoObjectController::getInstance()->findHitEffectObject()) effect->showEffect(target, effectId, skin);
}

void HitEffectObject::showEffect(const CharObject& target, int effectId, std::string_view skin)
{
    if (GameController::getInstance()->getGameSpecState() == GameSpecState::Low) return;
    const auto* effect = DB::table<DB::EffectDB>().find(effectId);
    if (!effect || effect->AnimNum < 1) return;
    Random& random = sharedRandom();
    Skeleton* skeleton = play(target, effect->Anim, skin, format("attack_%02d", random.integer(1, effect->AnimNum)));
    if (!skeleton) return;

    const Vec2 bone = target.getCharMotion()->getBonePoint(effect->AnimTargetBone);
    const Size area = target.getCharMotion()->getBoneArea(effect->AnimTargetBone);
    skeleton->setPosition(bone + Vec2{area.width * (random.fraction() - 0.5f), area.height * random.fraction()});
    skeleton->setTimeScale(FunctionBuffController::getInstance()->getGameSpeed());
    setScale(target.isHeroSide() ? -effect->EffectResize : effect->EffectResize, effect->EffectResize);
}
