/*
 * Puts one party of a league fight on the field and gives it its buffs. loadCharacteres() takes
 * the party from the user data, spawns its heroes with the values read from their snapshots and
 * registers their health bars with PvPBattleScore. The attribute, support and formation buffs
 * follow through BTSManager once the spawning is done. The score must already be on the menu,
 * because without it nobody is placed.
 */
#include "league/fight/PvPFormation.h"

#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharDPS.h"
#include "battle/characters/CharHpBarObject.h"
#include "engine/core/Format.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/Heroes.h"
#include "league/core/PvPController.h"
#include "league/fight/PvPBattleScore.h"
#include "party/FormationStatManager.h"
#include "stats/BTSManager.h"
#include "ui/ScreenComponents.h"

using STAT::Category;

namespace {

const ComponentClass<PvPAllyFormation> allyClass("PvPAllyFormation");
const ComponentClass<PvPEnemyFormation> enemyClass("PvPEnemyFormation");

}  // namespace

void PvPFormationBase::loadCharacteres()
{
    auto* score = findOnMenu<PvPBattleScore>("PvPBattleScore");
    if (!score) return;
    auto party = PvPController::getPartyList(isPlayers(), isPlayers() ? PartyType::Attack : PartyType::Defense,
                                             PvPController::getInstance()->getUserData());
    // addAttributeStat() uses the hero it looks up without a check, so entries with unknown heroes
    // have to go first.
    std::erase_if(party, [](const Entry& entry) { return !heroes::find(entry.HeroId); });

    for (const Entry& entry : party) {
        if (CharObject* character = spawn(entry)) score->addScoreDelegate(side_, character->getHpBar());
    }

    // Only now that everybody is on the field, because these affect the whole party.
    for (CharObject* character : getSpawned()) character->reloadSkills();
    for (const Entry& entry : party) addAttributeStat(entry);
    for (const Entry& entry : party) addSupportStat(entry);
    // The formation belongs to the party and not to a hero, so the first entry that names a usable
    // group is enough.
    for (const Entry& entry : party) {
        if (addFormationStat(entry)) break;
    }
}

CharObject* PvPFormationBase::spawn(const Entry& entry)
{
    CharInfoData info = {.charId = entry.HeroId, .grade = entry.Grade, .level = entry.HeroLevel, .position = entry.PositionId};
    if (!isPlayers()) {  // the player's own heroes know their skill levels
        // The key is the skill's position from 1, as text: a section that begins with 4-2 gives
        // "1" level 4 and "2" level 2. A section that is too short adds nothing.
        for (const auto& [skill, level] : PvPController::getSkillStatMap(entry.Stat)) info.extraValues[engine::toText(skill)] = level;
    }
    CharObject* character = takeHero(isPlayers() ? CharType::Hero : CharType::EnemyHero, std::move(info), entry.SkinNo);
    if (!character) return nullptr;

    // An empty map means that the snapshot had too few values. The character then keeps the stats
    // it came with.
    if (const auto stats = PvPController::getBasicStatMap(entry.Stat); !stats.empty()) character->getBaseStat()->initStat(stats);
    character->spawn(getPosition(entry.PositionId));
    character->setFirstStrike(false);
    character->getCharDPS()->reloadDPS();
    return character;
}

void PvPFormationBase::addAttributeStat(const Entry& entry)
{
    for (const auto* attribute : heroes::find(entry.HeroId)->Attributes) {
        // An attribute that needs level 20 is left out at 19 and given from 20 on.
        if (entry.HeroLevel < attribute->ReqLevel) continue;
        const auto buff = BTSManager::getParam(Category::Attribute, attribute, isPlayers(), entry.HeroLevel);
        // The receivers are looked up among the characters in battle, so a hero spawned after this
        // would miss the buff.
        BTSManager::getInstance()->giveBuff(
            Category::Attribute, buff,
            KorvoObjectController::getInstance()->findCharObjects(FindType::Battle, side_, attribute->Target, entry.HeroId));
    }
}

/// Every entry has the same supporters, but a buff counts only once however often it is given.
void PvPFormationBase::addSupportStat(const Entry& entry)
{
    for (const auto& [slot, supporter] : PvPController::getSupportStatMap(entry.Stat)) {
        const auto buff =
            BTSManager::getParam(Category::Support, heroes::find(supporter.HeroId), isPlayers(), supporter.Level, supporter.Grade);
        BTSManager::getInstance()->giveBuff(Category::Support, buff, getSpawned());
    }
}

bool PvPFormationBase::addFormationStat(const Entry& entry)
{
    const auto* formations = FormationStatManager::getInstance();
    const auto named = PvPController::getFormationStatMap(entry.Stat);
    // There is no group if the section is too short, if formation stats are switched off or if the
    // id is unknown. The caller then tries the next entry.
    const auto* group = named.empty() || !formations->enabledFormationStat() ? nullptr : formations->getGroupData(named.begin()->first);
    if (!group) return false;

    // Level 0 stands for the group's own level: with a BuildUp of 3, 12-0 gives level 3, while
    // 12-5 gives level 5.
    const int level = named.begin()->second != 0 ? named.begin()->second : group->BuildUp;
    for (const auto* stat : group->Stats) {
        // A fresh copy for every stat, because the next lines remove those whose position is of
        // another formation type.
        auto line = getSpawned();
        std::erase_if(line, [stat](const CharObject* receiver) {
            return FormationStatManager::getFormationStatType(receiver->getInfoData().position) != stat->FormationType;
        });
        BTSManager::getInstance()->giveBuff(Category::Formation, BTSManager::getParam(Category::Formation, stat, isPlayers(), level), line);
    }
    return true;
}
