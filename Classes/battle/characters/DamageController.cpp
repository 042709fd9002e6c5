#include "battle/characters/DamageController.h"

#include "battle/characters/CharAction.h"
#include "battle/characters/CharPlay.h"
#include "battle/characters/DamageEffectObject.h"
#include "battle/characters/HitEffectObject.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"

#include <algorithm>

using engine::Color;
using STAT::kFullRate;

namespace {

enum Element { Fire = 1, Water, Nature };
constexpr const char* kElementSkins[] = {"fire", "water", "nature"};
constexpr int kAdvantageEffect = 1002;

constexpr Color kSkillColor{255, 164, 29};
constexpr Color kWispColor{176, 123, 215};

int elementOf(const CharObject& character) { return character.getInfoData().elementType; }

void showNumber(const CharObject& target, const DamageData& hit, Color usual)
{
    DamageEffectObject::show(target, hit, DamageController::getDamageColor(elementOf(target), elementOf(*hit.attacker), usual));
}

}  // namespace

DamageData DamageController::calculation(KorvoObject* attacker, CharObject* target, float rate)
{
    if (!attacker || !target) return {};
    if (attacker->getObjectType() == PObjectType::Dungeon) return {nullptr, 1};

    auto* character = dynamic_cast<CharObject*>(attacker);
    if (!character) return {};
    const FloatsInteger base = getDamage(character->getPlayAd(), rate);
    return attacker->getObjectType() == PObjectType::Wisp ? wispCalculation(*character, *target, base)
                                                          : charCalculation(*character, *target, base);
}

DamageData DamageController::charCalculation(CharObject& attacker, CharObject& target, FloatsInteger base)
{
    if (attacker.getCharAction()->getPlayAction() == CharCode::Skill) {
        const DamageData hit{&attacker, increaseDamage(attacker, target, getSkillDamage(attacker, base))};
        showNumber(target, hit, kSkillColor);
        return hit;
    }

    DamageData hit{&attacker, increaseDamage(attacker, target, base), isCritical(attacker, target)};
    eventCharPassive(attacker, target, hit.critical);
    if (hit.critical) {
        hit.damage = getCriticalDamage(attacker, hit.damage);
        showNumber(target, hit, Color::red);
    }
    return hit;
}

DamageData DamageController::wispCalculation(CharObject& wisp, CharObject& target, FloatsInteger base)
{
    DamageData hit{&wisp, increaseDamage(wisp, target, base), isCritical(wisp, target)};
    if (hit.critical) hit.damage = getCriticalDamage(wisp, hit.damage);
    showNumber(target, hit, kWispColor);
    return hit;
}

FloatsInteger DamageController::getDamage(FloatsInteger value, float rate) { return value * engine::clampTo<int>(rate * 100) / 100; }

FloatsInteger DamageController::getSkillDamage(const CharObject& attacker, FloatsInteger damage)
{
    return damage * std::max(attacker.getStat(STAT::SkillDamage), FloatsInteger(kFullRate)) / kFullRate;
}

FloatsInteger DamageController::getCriticalDamage(const CharObject& attacker, FloatsInteger damage)
{
    return damage + damage * attacker.getStat(STAT::CriticalDamage) / kFullRate;
}

FloatsInteger DamageController::increaseDamage(const CharObject& attacker, CharObject& target, FloatsInteger damage)
{
    damage = damage * (kFullRate - target.getStat(STAT::DamageReduction)) / kFullRate;
    if (isIncrease(elementOf(attacker), elementOf(target))) {
        damage *= FloatsInteger(15, -1);
        HitEffectObject::show(target, kAdvantageEffect, kElementSkins[elementOf(attacker) - Fire]);
    }
    if (isIncrease(elementOf(target), elementOf(attacker))) damage *= FloatsInteger(5, -1);
    return std::max(damage, FloatsInteger::ONE);
}

bool DamageController::isIncrease(int attacker, int target)
{
    return (attacker == Fire && target == Nature) || (attacker == Water && target == Fire) || (attacker == Nature && target == Water);
}

bool DamageController::isCritical(const CharObject& attacker, const CharObject& target)
{
    const FloatsInteger chance = attacker.getStat(STAT::CriticalChance) - target.getStat(STAT::CriticalResistance);
    return chance > 1 && chance >= engine::sharedRandom().integer(1, kFullRate);
}

Color DamageController::getDamageColor(int targetElement, int attackerElement, Color usual)
{
    return isIncrease(attackerElement, targetElement) ? Color::magenta : usual;
}

void DamageController::eventCharPassive(CharObject& attacker, CharObject& target, bool critical)
{
    CharSkills* skills = attacker.getCharPlay()->getClassSkills();
    skills->onPassiveSkill(Skill::ActiveType::OnHit);
    if (critical) skills->onPassiveSkill(Skill::ActiveType::OnCritical);
    target.getCharPlay()->getClassSkills()->onPassiveSkill(Skill::ActiveType::WhenHit);
}

int percentOf(FloatsInteger part, FloatsInteger whole)
{
    if (part <= 0 || whole <= 0) return 0;
    const FloatsInteger exact = part * 100 / whole;
    return std::clamp(std::min(exact.toInt(), 100) + (exact > exact.toInt() ? 1 : 0), 1, 100);
}
