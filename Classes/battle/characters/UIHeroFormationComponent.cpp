/*
 * Turns the battle lineup of the running mode into characters on the field. getParty() supplies
 * the same filtered lineup to the step that makes play wait and to the step that spawns, so both
 * work from one set of heroes. reloadSpawnHeroes() first places the whole party with its own
 * stats, then deals out DPS counting, attributes and support buffs, and sends its events once all
 * of that is done. The functions for use between waves work on getLiving(), while attributes go
 * through getSpawned().
 */
#include "battle/characters/UIHeroFormationComponent.h"

#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharDPS.h"
#include "battle/characters/CharHpBarObject.h"
#include "battle/stage/StageController.h"
#include "foundation/FindComponent.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "modes/tower/TowerManager.h"
#include "party/FormationController.h"
#include "party/FormationStatManager.h"
#include "stats/BTSManager.h"

using DB::Struct::Hero::UserData;
using STAT::Category;

namespace {

const ComponentClass<UIHeroFormationComponent> componentClass("UIHeroFormationComponent");

constexpr int kTowerRetryRate = 100 * DB::Struct::Tower::kPercentPerTry;
constexpr int kFrontPosition = 2;

}  // namespace

// ---- The start of a fight

void UIHeroFormationComponent::resetSpawnHeroes()
{
    BTSManager::getInstance()->clearAll();
    resetSpawned();
}

std::map<int, int> UIHeroFormationComponent::getParty() const
{
    auto party = FormationController::getInstance()->getLineup(getModeType(), FormationType::Battle);
    // Drops places numbered 0 or below and heroes that heroes::find doesn't know. addAttributes()
    // relies on the second part when it looks the same heroes up again.
    std::erase_if(party, [](const auto& place) { return place.first <= 0 || !heroes::find(place.second); });
    return party;
}

void UIHeroFormationComponent::addSpawnHeroesCount() { waitFor(getParty().size()); }

void UIHeroFormationComponent::reloadSpawnHeroes()
{
    for (const auto& [position, heroId] : getParty()) {
        // A hero that can't be created is skipped, and the rest of the party still spawns.
        if (CharObject* hero = spawn(heroId, position)) addTowerStat(*hero);
    }
    reloadHeroesDPS();
    addAttributes();
    FormationController::getInstance()->giveSupportBuffs(getModeType(), getSpawned());
    engine::Events::send(CharEvent::kRespawnHeroes);
    engine::Events::send(CharEvent::kFormed);
}

void UIHeroFormationComponent::reloadHeroes()
{
    resetSpawnHeroes();
    addSpawnHeroesCount();
    reloadSpawnHeroes();
}

CharObject* UIHeroFormationComponent::spawn(int heroId, int position)
{
    KorvoHeroClass* hero = KorvoHeroClassManager::getInstance()->getHeroClass(heroId);
    if (!hero) return nullptr;
    const UserData& record = *hero->getData();
    CharObject* character =
        takeHero(CharType::Hero, {.charId = heroId, .grade = record.Grade, .level = record.Lv, .position = position}, record.ItemSkinId);
    if (!character) return nullptr;

    // Base stats come before the formation's, and both before spawn(), so the character enters the
    // field with its stats set.
    character->getBaseStat()->linkHeroClass(hero);
    character->getBaseStat()->initStat(hero->getStats());
    FormationStatManager::getInstance()->equipFormationStat(getModeType(), character);
    character->spawn(getPosition(position));
    return character;
}

void UIHeroFormationComponent::addTowerStat(CharObject& character) const
{
    // Outside the tower the count is 0, which ends the function before a stat is changed. With 3
    // entries, attack and health each get a rate of 3 * 100 * kPercentPerTry.
    const int retries = getModeType() == ModeType::Tower ? TowerManager::getInstance()->getLastRankEnterCount() : 0;
    if (retries == 0) return;
    for (const int type : {STAT::Attack, STAT::Health})
        character.getBattleStat()->multiTowerStat(type, FloatsInteger(retries) * kTowerRetryRate, true);
}

// Only now that everybody is on the field, because skills and attributes affect the whole party.
void UIHeroFormationComponent::addAttributes()
{
    // Old attribute buffs go first because the loop below gives them out again.
    BTSManager::getInstance()->removeContainerMap(Category::Attribute);
    for (CharObject* character : getSpawned()) {
        character->reloadSkills();
        const UserData* hero = heroes::find(character->getInfoData().charId);
        for (const auto* attribute : hero->Attributes) {
            if (!attribute->Unlocked) continue;
            const auto receivers = KorvoObjectController::getInstance()->findCharObjects(FindType::Battle, IdentityType::Hero,
                                                                                         attribute->Target, hero->HeroId);
            BTSManager::getInstance()->giveBuff(Category::Attribute, attribute, receivers);
        }
    }
}

// ---- Between waves

void UIHeroFormationComponent::setHeroesHeal()
{
    for (CharObject* hero : getLiving()) hero->getHpBar()->hpRecovery();
}

void UIHeroFormationComponent::resetHeroesFormation()
{
    for (CharObject* hero : getLiving()) hero->resetFormation();
    engine::Events::send(CharEvent::kFormed);
}

void UIHeroFormationComponent::resetHeroesFormationForBossBattle()
{
    for (CharObject* hero : getLiving()) hero->resetFormationForBossBattle();
    engine::Events::send(CharEvent::kFormed);
}

void UIHeroFormationComponent::reloadHeroesDPS()
{
    // True in any mode but Stage, and in Stage during the boss fight. During the waves the
    // counters are reset instead of reloaded.
    const bool counts = getModeType() != ModeType::Stage || StageController::getInstance()->isStageBoss();
    for (CharObject* hero : getLiving()) counts ? hero->getCharDPS()->reloadDPS() : hero->getCharDPS()->reset();
}

// ---- The test scene

void UIHeroFormationComponent::reloadTestSpawnHeroes(const std::map<int, int>& heroIdsByPosition)
{
    // Takes the heroes as given, without getParty()'s filter, tower rates or support buffs, and
    // doesn't make play wait.
    resetSpawnHeroes();
    for (const auto& [position, heroId] : heroIdsByPosition) {
        if (CharObject* hero = spawn(heroId, position)) hero->getCharDPS()->reloadDPS();
    }
    addAttributes();
    engine::Events::send(CharEvent::kRespawnHeroes);
}

void UIHeroFormationComponent::testSpawn(const UserData& hero)
{
    // Calls resetSpawned() directly, so unlike resetSpawnHeroes() it doesn't clear BTSManager, and
    // the hero gets no addAttributes() pass.
    resetSpawned();
    spawn(hero.HeroId, kFrontPosition);
}
