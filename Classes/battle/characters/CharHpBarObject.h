#pragma once

#include "battle/characters/CharDelegates.h"
#include "battle/characters/DamageController.h"
#include "engine/scene/Node.h"

class CharElementType;
class BossPanel;
namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// A character's health and the bar above its head. Every hit, heal and drain goes through it.
/// A boss shows its values on the screen's boss bar instead.
class CharHpBarObject : public engine::Node {
public:
    static CharHpBarObject* create(CharObject* owner) { return engine::make<CharHpBarObject>(owner); }
    bool init(CharObject* owner);

    void setHp(FloatsInteger maximum);  ///< keeps the percentage of health; ignores zero
    FloatsInteger getHp() const { return hp_; }
    FloatsInteger getBaseHp() const { return baseHp_; }
    int getHPPercent() const;  ///< rounded up

    bool canBeHurt() const;  ///< alive, not invulnerable, and play is not held
    void onDamage(KorvoObject* attacker, float rate);
    void onDamage(DamageData hit);
    void onHeal(FloatsInteger amount);       ///< the exact amount
    void onSkillHeal(FloatsInteger amount);  ///< increased by the owner's healing received
    void onHpDrain(FloatsInteger dealtDamage);
    void hpRecovery();
    void onShield(FloatsInteger total, FloatsInteger remaining);
    void onDeath();

    void addScoreDelegate(UIScoreDelegate* delegate) { scoreDelegates_.add(delegate); }  ///< until the reset

    void reloadUI();  ///< call on spawning
    void reset();

private:
    /// Amounts in quick succession are shown as one.
    struct Number {
        engine::Text* label = nullptr;
        FloatsInteger sum;
    };
    enum class NumberKind { Damage, Critical, Heal };

    void createUI();
    void updateUI();
    void showNumber(Number& number, NumberKind kind, FloatsInteger amount);
    static void clear(Number& number);
    void reportDamage(const DamageData& hit);
    void tellScoreDelegates();

    CharObject* owner_ = nullptr;
    FloatsInteger baseHp_;
    FloatsInteger hp_;
    bool bossMode_ = false;
    engine::Weak<BossPanel> bossBar_;
    DelegateList<UIScoreDelegate> scoreDelegates_;

    engine::Node* background_ = nullptr;
    engine::LoadingBar* hpGauge_ = nullptr;
    engine::LoadingBar* shieldGauge_ = nullptr;
    engine::Text* hpText_ = nullptr;
    engine::Text* shieldText_ = nullptr;
    CharElementType* elementBadge_ = nullptr;
    Number damage_;
    Number heal_;
};
