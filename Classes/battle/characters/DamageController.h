#pragma once

#include "engine/core/Color.h"
#include "foundation/FloatsInteger.h"

class CharObject;
class KorvoObject;

/// One hit.
struct DamageData {
    CharObject* attacker = nullptr;  ///< null in the treasure dungeon
    FloatsInteger damage;
    bool critical = false;
};

/// Calculates the damage of a hit. Also triggers the passives that respond to hits, and shows numbers and the element's effect.
class DamageController {
public:
    static DamageData calculation(KorvoObject* attacker, CharObject* target, float rate);  ///< no damage if either is missing

    static FloatsInteger getDamage(FloatsInteger value, float rate);  ///< the rate is cut to whole percents
    static FloatsInteger getSkillDamage(const CharObject& attacker, FloatsInteger damage);
    static FloatsInteger getCriticalDamage(const CharObject& attacker, FloatsInteger damage);
    static FloatsInteger increaseDamage(const CharObject& attacker, CharObject& target, FloatsInteger damage);  ///< reduction, elements
    static bool isIncrease(int attackerElement, int targetElement);
    static bool isCritical(const CharObject& attacker, const CharObject& target);
    static engine::Color getDamageColor(int targetElement, int attackerElement, engine::Color usual);

private:
    static DamageData charCalculation(CharObject& attacker, CharObject& target, FloatsInteger base);
    static DamageData wispCalculation(CharObject& wisp, CharObject& target, FloatsInteger base);
    static void eventCharPassive(CharObject& attacker, CharObject& target, bool critical);
};

int percentOf(FloatsInteger part, FloatsInteger whole);  ///< for bars: rounded up, so even the least is visible; 0 if `whole` is
