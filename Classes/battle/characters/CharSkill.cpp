#include "battle/characters/CharSkill.h"

#include "app/AudioManager.h"
#include "app/PlayerPrefs.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharHpBarObject.h"
#include "battle/characters/CharMotion.h"
#include "battle/characters/CharPlay.h"
#include "battle/characters/DamageEffectObject.h"
#include "battle/characters/HitEffectObject.h"
#include "battle/characters/SkillTargets.h"
#include "battle/characters/SpineManager.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/scene/Events.h"
#include "stats/BTSManager.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;
using Kind = Skill::ActiveType;
using Skill::EffectType;

namespace {

constexpr float kHeroHeadStart = 5;  // seconds taken off the first cool time
constexpr int kCutInChance = 30;     // for a roll from 0 to 100

}  // namespace

CharSkill::CharSkill(CharPlay& owner, const Row& row, int level)
    : play_(owner), owner_(*owner.getCharOwner()), row_(row), id_(row.Id), level_(level), kind_(Kind(row.Info->ActiveType))
{
    reloadAutoSkillState();
    setCoolTime();
    if (kind_ == Kind::Active) {
        const bool isHero = owner_.getCharType() == CharType::Hero || owner_.getCharType() == CharType::EnemyHero;
        cooling_ = coolTime_ > 0;
        if (cooling_) elapsed_ = isHero ? kHeroHeadStart : 0;
    } else if (row.ActiveDetails > 0) {
        createAnimation();
    } else {
        onBuffStat();
    }
}

CharSkill::~CharSkill()
{
    if (containerId_ != 0) BTSManager::getInstance()->removeContainer(STAT::Category::Skill, containerId_);
    if (!animation_) return;
    animation_->onComplete({});
    animation_->onEvent({});
    animation_->remove();
}

void CharSkill::createAnimation()
{
    animation_ = SpineManager::getInstance()->getAnimation(row_.Info->SpineRes);
    if (!animation_) return;
    animation_->setVisible(false);
    animation_->setSkin(row_.Info->Skin);
    animation_->setPosition(owner_.getCharMotion()->getBonePoint(row_.Info->AnimTargetBone));
    animation_->onComplete([this](const Playback&) { animation_->setVisible(false); });
    animation_->onEvent([this](const SkeletonEvent& event) { onAnimEvent(event); });
    owner_.addChild(animation_, 1, row_.Info->SpineRes);
}

void CharSkill::reloadAutoSkillState() { auto_ = !owner_.isHeroSide() || PlayerPrefs::getInstance()->getForKey("auto.skill", true); }

int CharSkill::getLevel() const { return owner_.isHeroSide() ? row_.BuildUp : level_; }

// ---- Its use

void CharSkill::setCoolTime()
{
    const double speed = kind_ == Kind::Active ? owner_.getStat(STAT::SkillSpeed).toDouble() / STAT::kFullRate : 1;
    coolTime_ = float(std::max(row_.CoolTime, 0) / 100.0 / std::max(speed, 1.0));
}

void CharSkill::onCooltime()
{
    cooling_ = true;
    elapsed_ = 0;
    setCoolTime();
    onState(false);
}

void CharSkill::timeUpdate(float seconds)
{
    elapsed_ += seconds;
    if (kind_ == Kind::Active) onTimeDelegate(elapsed_);
    if (kind_ == Kind::Periodic) onPassiveSkill(kind_);
}

bool CharSkill::isAction()
{
    if (inUse_) return true;
    const CharObject* target = play_.getTarget();
    if (elapsed_ < coolTime_ || !target || !owner_.isInRange(*target)) return false;
    onState(true);
    cooling_ = false;
    if (auto_) onActiveSkill();
    return inUse_;
}

void CharSkill::directUseSkill()
{
    if (kind_ == Kind::Active && !inUse_ && !cooling_ && !auto_ && owner_.isAlive()) onActiveSkill();
}

void CharSkill::onActiveSkill()
{
    reloadTargets();
    play_.onPlayAction(CharCode::Skill);
    inUse_ = true;
    onCooltime();
    if (sharedRandom().integer(0, 100) <= kCutInChance && owner_.getCharType() == CharType::Hero) {
        const ValueMap cut = {{"SkillCutRes", row_.Info->SkillCutRes}};
        Events::send(CharEvent::kSkillCut, &cut);
    }
}

void CharSkill::onPassiveSkill(Kind kind)
{
    if (kind != kind_ || !animation_ || row_.Info->AnimNum < 1 || elapsed_ < coolTime_) return;
    if (sharedRandom().integer(0, STAT::kFullRate - 1) >= row_.ActiveDetails) return;

    reloadTargets();
    animation_->setTimeScale(FunctionBuffController::getInstance()->getGameSpeed());
    animation_->setVisible(bool(animation_->play(format(row_.Info->AnimName, sharedRandom().integer(1, row_.Info->AnimNum)), false)));
    onCooltime();
}

// ---- Its effect

void CharSkill::reloadTargets()
{
    const auto targets = Skill::findEffectTargets(Skill::Target(row_.Info->Target), owner_, play_.getTarget());
    targets_.assign(targets.begin(), targets.end());
    targetSide_ = targets.empty() ? IdentityType::None : targets.front()->getIdentityType();
}

void CharSkill::onAnimEvent(const SkeletonEvent& event)
{
    // A target that has returned to the pool in the meantime may be another character by now.
    std::erase_if(targets_, [this](const auto& target) { return !target || target->getIdentityType() != targetSide_; });

    if (event.name == "sound") {
        AudioManager::getInstance()->playSound(event.number);
    } else if (event.name == "effect") {
        for (const auto& target : targets_) HitEffectObject::show(*target.get(), event.number);
    } else if (event.name == "damage" && applyEffect(event.real > 0 ? event.real : 1)) {
        onBuffStat();
    }
}

/// Returns whether there was an effect, so the buff is applied too.
bool CharSkill::applyEffect(float factor)
{
    const EffectType effect = row_.Info->getEffect();
    if (effect == EffectType::Buff) return true;
    const auto targets = targets_;
    const auto rate = float(row_.getRate(getLevel()));
    if (targets.empty()) return false;

    switch (effect) {
        case EffectType::Damage:
            if (kind_ == Kind::OnHit) dealDirectDamage(targets, rate * factor);
            if (kind_ != Kind::Active) return kind_ == Kind::OnHit;
            for (const auto& target : targets) target->hit(&owner_, rate * factor);
            return true;
        case EffectType::Heal:
            if (kind_ == Kind::None || kind_ == Kind::Standing) return false;
            for (const auto& target : targets) target->heal(DamageController::getDamage(target->getHpBar()->getBaseHp(), rate * factor));
            return true;
        case EffectType::Invulnerable:
            if (rate <= 0) return false;
            for (const auto& target : targets) target->playHoly(rate);
            return true;
        case EffectType::Shield: {
            const FloatsInteger amount = owner_.getHpBar()->getBaseHp() * FloatsInteger(format("%.04f", rate));
            for (const auto& target : targets) target->shield(id_, amount);
            return amount > 0;
        }
        default:
            return false;
    }
}

// Never critical, and doesn't trigger further passives.
void CharSkill::dealDirectDamage(const Targets& targets, float rate)
{
    const FloatsInteger damage = DamageController::getSkillDamage(owner_, DamageController::getDamage(owner_.getPlayAd(), rate));
    for (const auto& target : targets) {
        if (!target->getHpBar()->canBeHurt()) continue;
        const DamageData hit{&owner_, DamageController::increaseDamage(owner_, *target.get(), damage)};
        target->getHpBar()->onDamage(hit);
        DamageEffectObject::show(*target.get(), hit, Color::yellow);
    }
}

void CharSkill::onBuffStat()
{
    const ValueMap parameters = BTSManager::getParam(STAT::Category::Skill, &row_, owner_.isHeroSide());
    BTSContainer* buff = BTSManager::getInstance()->addContainer(STAT::Group::Battle, STAT::Category::Skill, parameters);
    if (!buff) return;
    containerId_ = buff->getContainerID();
    buff->setBuild(std::max(getLevel(), 1));
    for (CharObject* target : Skill::findBuffTargets(Skill::Target(row_.Buff->Target), owner_))
        buff->addReloadDelegate(target->getBattleStat());
    buff->reload();
}
