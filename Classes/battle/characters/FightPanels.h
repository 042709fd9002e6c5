#pragma once

#include "battle/characters/CharInfoData.h"
#include "foundation/FloatsInteger.h"
#include "foundation/ObjectTypes.h"

// The fighters' interfaces to the panels of the screen. Each panel is an engine object, found by its class name.

class DamagePanel {
public:
    virtual ~DamagePanel() = default;
    virtual void setBattleDPS(IdentityType side, const CharInfoData& hero) = 0;
    virtual void setWispBattleDPS() = 0;
    virtual void updateBattleDPS(IdentityType side) = 0;
    virtual void resetBattleDPS(IdentityType side = IdentityType::None) = 0;  ///< None resets both and hides the panel
};

class BossPanel {
public:
    enum class HPType : int { HP = 0, Shield = 1 };
    enum class HPActionType : int { Damage = 0, Critical = 1, Heal = 2 };

    virtual ~BossPanel() = default;
    virtual void showHPBar() = 0;
    virtual void resetHPBar() = 0;
    virtual void deathHPBar() = 0;
    virtual void updateHPBar(HPType type, const FloatsInteger& value, const FloatsInteger& full) = 0;
    virtual void playActionHPBar(HPActionType type, const FloatsInteger& amount) = 0;
};

class FeverPanel {
public:
    virtual ~FeverPanel() = default;
    virtual void onDamage(FloatsInteger damage) = 0;  ///< damage taken by an enemy
};
