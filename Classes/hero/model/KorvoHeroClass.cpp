#include "hero/model/KorvoHeroClass.h"

#include "battle/characters/CharObject.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "party/FormationController.h"
#include "stats/BTSManager.h"
#include "stats/StatManager.h"

using namespace DB::Struct;
using STAT::Category;
using STAT::Group;
using STAT::kFullRate;

namespace {

constexpr int kMostReduction = 9500;

FloatsInteger limited(FloatsInteger rate) { return std::clamp<FloatsInteger>(rate, 0, kMostReduction); }

std::vector<CharObject*> fighters() { return KorvoObjectController::getInstance()->findCharObjects(FindType::Battle, IdentityType::Hero); }

/// Updates a buff that is in force; false if there is none.
bool renewBuff(Category category, BTSManager::Source source)
{
    BTSContainer* buff = BTSManager::getInstance()->findContainer(category, source);
    if (!buff) return false;
    buff->setParam(BTSManager::getParam(category, source));
    buff->buildup();
    return true;
}

void giveAttribute(const Hero::AttributeData* attribute)
{
    const auto* field = KorvoObjectController::getInstance();
    const auto receivers = field->findCharObjects(FindType::Battle, IdentityType::Hero, attribute->Target, attribute->HeroId);
    BTSManager::getInstance()->giveBuff(Category::Attribute, attribute, receivers);
}

}  // namespace

// ---- Stats

FloatsInteger KorvoHeroClass::getStat(int type) const
{
    const auto found = stats_.find(type);
    return found == stats_.end() ? FloatsInteger() : found->second;
}

FloatsInteger KorvoHeroClass::getStatByType(int type, FloatsInteger basic, FloatsInteger bonus)
{
    static const FloatsInteger kUnit("0.0001");
    switch (type) {
        case STAT::Attack:
        case STAT::Health:
        case STAT::CriticalDamage:
        case STAT::SkillSpeed:
        case STAT::SkillDamage:
            return bonus <= kUnit ? basic : basic * (kFullRate + bonus) * kUnit;
        case STAT::AttackInterval:
            return bonus <= kUnit ? basic : basic * kFullRate / (kFullRate + bonus);
        case STAT::CriticalChance:
        case STAT::HealthDrain:
        case STAT::HealingReceived:
        case STAT::CriticalResistance:
            return basic + bonus;
        case STAT::DamageReduction:
            return limited(kFullRate - (kFullRate - basic) * (kFullRate - bonus) / kFullRate);
        case STAT::Resistance:
            return limited(basic + bonus);
        default:
            return {};
    }
}

StatContainer* KorvoHeroClass::getBasicContainer() const
{
    return StatManager::getInstance()->findStatContainer(Category::Basic, data_->HeroId);
}

void KorvoHeroClass::loadBasicContainerStat()
{
    StatContainer* basic = getBasicContainer();
    if (!basic) return;
    basic->addReloadDelegate(this);
    reloadStat(basic);
}

void KorvoHeroClass::drawOn(Category category)
{
    for (const auto& [id, container] : StatManager::getInstance()->findContainerMap(Group::Item, category)) {
        container->addReloadDelegate(this);
        if (category != Category::OwnedTotal) container->addCombatDelegate(getBasicContainer());
        if (container->isEnabledStat()) reloadStat(container);
    }
}

void KorvoHeroClass::reloadStat(STAT::Container* container)
{
    const bool isBasic = container->getGroup() == Group::Basic;
    Stats fresh;
    for (const StatClass* stat : static_cast<StatContainer*>(container)->getStatList()) {
        FloatsInteger& value = fresh[STAT::typeOf(stat->getStatType())];
        value = isBasic ? stat->getStatValue() : value + stat->getStatValue();
    }
    replaceValues(isBasic ? basicStats_ : bonuses_[{container->getCategory(), container->getContainerID()}], std::move(fresh));
    if (!isBasic) return;
    for (const auto& [type, value] : basicStats_) stats_.try_emplace(type);  // including those that are zero
}

void KorvoHeroClass::releaseStat(STAT::Container* container)
{
    auto released = bonuses_.extract({container->getCategory(), container->getContainerID()});
    if (released) replaceValues(released.mapped(), {});
}

void KorvoHeroClass::replaceValues(Stats& values, Stats fresh)
{
    Stats old = std::exchange(values, fresh);
    for (const auto& [type, value] : old) fresh.try_emplace(type);
    for (const auto& [type, value] : fresh) {
        if (value != old[type]) updateStat(type);
    }
}

void KorvoHeroClass::updateStat(int type)
{
    FloatsInteger bonus;
    for (const auto& [source, values] : bonuses_) {
        if (const auto found = values.find(type); found != values.end()) bonus += found->second;
    }
    const FloatsInteger basic = basicStats_[type];
    const FloatsInteger value = stats_[type] = bonus.isZero() ? basic : getStatByType(type, basic, bonus);
    if (type != 0) passStatOn(Group::CharBase, type, value);
}

// ---- Buffs that depend on the level

void KorvoHeroClass::updateHeroBasicStat(bool full)
{
    StatManager::getInstance()->buildup(Category::Basic, data_->HeroId);

    if (full) {
        for (auto* attribute : data_->Attributes) attribute->Unlocked = attribute->ReqLevel <= data_->Lv;
        BTSManager::getInstance()->removeContainerMap(Category::Attribute);
        for (const CharObject* fighter : fighters()) reloadHeroBattleStat(Category::Attribute, fighter);
        BTSManager::getInstance()->removeContainerMap(Category::Support);
        reloadHeroBattleStat(Category::Support, nullptr);
    } else if (data_->ActiveState == HeroState::Fighting) {
        for (const auto* attribute : data_->Attributes) {
            if (attribute->Unlocked && !renewBuff(Category::Attribute, attribute)) giveAttribute(attribute);
        }
    } else if (data_->ActiveState == HeroState::Supporting && !renewBuff(Category::Support, data_)) {
        BTSManager::getInstance()->giveBuff(Category::Support, data_, fighters());
    }
}

void KorvoHeroClass::reloadHeroBattleStat(Category category, const CharObject* character)
{
    if (category != Category::Attribute) {
        FormationController::getInstance()->giveSupportBuffs(ModeType::Stage, fighters());
    } else if (const auto* hero = KorvoHeroClassManager::getInstance()->getHeroData(character->getInfoData().charId)) {
        for (const auto* attribute : hero->Attributes) {
            if (attribute->Unlocked) giveAttribute(attribute);
        }
    }
}
