// Updates the hero records from the server's lists and answers.

#include "battle/characters/CharObject.h"
#include "events/missions/Goals.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/HeroDB.h"
#include "hero/model/HeroPrices.h"
#include "hero/model/Heroes.h"
#include "items/data/OwedRewards.h"
#include "items/data/UserResourceManager.h"
#include "party/FormationController.h"
#include "stats/StatManager.h"

using namespace engine;

namespace DB {

namespace {

void tellStones(const HeroDB::Record& hero)
{
    auto* purse = UserResourceManager::getInstance();
    purse->onDelegateHeroStoneQnty(hero.HeroId, purse->getHeroStoneQuantity(hero.HeroId));
}

/// Gives the hero on the field the skill that comes with its new grade.
void promoteFighter(const HeroDB::Record& hero)
{
    CharObject* fighter = KorvoObjectController::getInstance()->findCharID(IdentityType::Hero, hero.HeroId);
    if (!fighter) return;
    CharInfoData info = fighter->getInfoData();
    info.grade = hero.Grade;
    fighter->setInfoData(std::move(info));
    fighter->reloadSkills();
}

}  // namespace

HeroDB::Record* HeroDB::syncQuantity(const json::Value& hero)
{
    Record* record = find(json::getInt(hero, "HeroId"));
    if (!record) return nullptr;
    // A hero whose reward is yet to be shown is granted with it. If it were already owned by then, it would turn into stones.
    const bool isOwed = !OwedRewards::sumOf(ItemCategory::Hero, record->HeroId).isZero();
    if (record->isOwned() || !isOwed) record->Quantity = json::getInt(hero, "Quantity");
    return record;
}

HeroDB::Record* HeroDB::readHero(const json::Value& hero)
{
    Record* record = syncQuantity(hero);
    if (!record) return nullptr;
    record->StoneQuantity = json::getInt(hero, "StoneQuantity");
    return record;
}

void HeroDB::readGrowth(Record& record, const json::Value& hero)
{
    const LevelUps& levels = levelUps_[record.HeroId];
    reloadHeroLevel(record, json::getInt(hero, "Lv") + levels.bought - levels.answered);
    record.Grade = json::getInt(hero, "Grade");
    record.ItemSkinId = json::getInt(hero, "ItemSkinId");
    record.ActiveState = json::getInt(hero, "ActiveState");
    record.PositionId = json::getInt(hero, "PositionId");
}

int HeroDB::syncHeroList(const json::Value& list)
{
    auto* formations = FormationController::getInstance();
    for (const json::Value& hero : json::items(list)) {
        Record* record = readHero(hero);
        if (!record) continue;
        if (record->isOwned()) {
            readGrowth(*record, hero);
            record->SupportSlot = json::getInt(hero, "SupportSlot");
            enableStats(*record);
            if (record->PositionId != 0) formations->initStageFormationData(record);
            if (record->SupportSlot != 0) formations->initStageSupportData(record);
            updateHeroNotice(record->HeroId);
            heroLevelMaximum_ = std::max(heroLevelMaximum_, record->Lv);
        }
        tellStones(*record);
    }
    reportGoalToMissions(GoalType::HighestHeroLevel, heroLevelMaximum_);
    return 0;
}

void HeroDB::syncHeroData(const json::Value& hero)
{
    Record* record = readHero(hero);
    if (!record) return;
    if (record->isOwned()) {
        readGrowth(*record, hero);
        FormationController::getInstance()->syncFormationData(record);
        noteLevel(*record);
    }
    tellStones(*record);
}

void HeroDB::syncHeroUpgrade(const json::Value& hero)
{
    Record* record = readHero(hero);
    if (!record) return;
    Payment::take(heroPriceOf(record->HeroId, getUpgradeDataList(record->Grade))).keep();
    readGrowth(*record, hero);
    promoteFighter(*record);
    updateHeroNotice(record->HeroId);
    StatManager::getInstance()->gradeup(STAT::Category::Basic, record->HeroId);
}

void HeroDB::syncStones(const json::Value& hero)
{
    Record* record = find(json::getInt(hero, "HeroId"));
    if (!record) return;
    record->StoneQuantity = json::getInt(hero, "StoneQuantity");
    tellStones(*record);
}

void HeroDB::setHeroExtractAll()
{
    for (Record& hero : records_) {
        if (!heroes::isCommon(hero) || std::exchange(hero.StoneQuantity, 0) == 0) continue;
        tellStones(hero);
    }
}

}  // namespace DB
