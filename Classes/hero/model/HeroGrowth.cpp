// How heroes are gained and grow. Callbacks keep ids, never records, because a restart may have freed those.

#include "app/EventLogManager.h"
#include "app/SelfTimer.h"
#include "app/Texts.h"
#include "data/DataHelper.h"
#include "engine/scene/Events.h"
#include "events/missions/Goals.h"
#include "hero/model/HeroDB.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/HeroPrices.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/model/SkinDB.h"
#include "items/data/InventoryGroup.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIMenuNoticeController.h"
#include "net/SyncResController.h"
#include "net/V2ErlHttp.h"
#include "net/V2SM.h"
#include "party/FormationController.h"
#include "stats/BTSManager.h"
#include "stats/StatManager.h"
#include "ui/Request.h"

using namespace engine;
using GameServer::V2Type;

namespace DB {

using namespace Struct::Hero;

namespace {

constexpr int kQuietMilliseconds = 250;  // after the last level of a burst
constexpr int kRoster[] = {10038};
constexpr int kRosterAndGoals[] = {10038, 10054};
// Answers to a refund request that get a message of their own.
constexpr int kTooFewRubies = 1, kNothingToRefund = 2;

UserResourceManager& resources() { return *UserResourceManager::getInstance(); }

/// Sends a request about a hero. The answer is dropped if the hero is gone.
void ask(V2Type type, int heroId, ValueMap parameters, Callback<void(int code, HeroDB::Record&)> answered)
{
    // Added here, so callers pass only the parameters beyond the hero's id.
    parameters["Id"] = heroId;
    V2SM::getInstance()->send(type, parameters, [heroId, answered](int code) {
        if (auto* hero = table<HeroDB>().find(heroId)) answered(code, *hero);
    });
}

/// Null for a number of levels that can't be bought.
const FloatsInteger* costOfLevels(const HeroDB& heroes, const HeroDB::Record* hero, int levels)
{
    // The price depends on the current level, and a purchase may not pass the top level. At 9995
    // only 5 levels remain, so a batch of 10 gives null although the row has a price for it.
    // Subtracting from the top also avoids adding an arbitrary number to the level.
    const LevelData* row = hero && levels <= kTopLevel - hero->Lv ? heroes.getLevelData(hero->Lv) : nullptr;
    return row ? row->getCost(levels) : nullptr;
}

}  // namespace

// ---- New heroes

void HeroDB::heroAdd(int heroId, int copies, const Done& done)
{
    Record* hero = find(heroId);
    if (!hero) return done(nullptr);
    // Must be worked out before Quantity is set below. Once the hero counts as owned, its first
    // copy would be turned into stones as well.
    const int stones = getStonesOfCopies(heroId, copies);
    if (!hero->isOwned()) {
        hero->Quantity = 1;
        hero->ActiveState = HeroState::Idle;
        hero->IsNew = true;
        enableStats(*hero);
        table<SkinDB>().addItemSkin(hero->ItemSkinId, 1);
        // Only works after Quantity has been set, because it ignores heroes that aren't owned.
        updateHeroNotice(heroId);
        noteLevel(*hero);
        UIMenuNoticeController::getInstance()->setNotice(HeroNotice::Roster, true);
        UIMenuNoticeController::getInstance()->setNotice(HeroNotice::newHero(heroId), true);
        resources().onDelegateItem(ItemCategory::Hero, heroId);
    }
    if (stones > 0) addHeroStone(heroId, stones);
    done(nullptr);
}

int HeroDB::getStonesOfCopies(int heroId, int copies) const
{
    const Record* hero = find(heroId);
    // The first copy becomes the hero itself. At 10 stones a copy, 3 copies give 20 stones for a
    // new hero and 30 for an owned one.
    if (hero && !hero->isOwned()) --copies;
    return hero && copies > 0 ? (FloatsInteger(copies) * hero->BasicData->StoneQuantity).toInt() : 0;
}

void HeroDB::addHeroStone(int heroId, int stones, const Done& done)
{
    resources().addHeroStoneQuantity(heroId, stones);
    resources().showInventoryNotice(heroId, InventoryGroup::HeroStones);
    done(nullptr);
}

void HeroDB::enableStats(const Record& hero)
{
    StatManager::getInstance()->enabledStatContainer(STAT::Category::Basic, hero.HeroId, true);
    StatManager::getInstance()->enabledStatContainer(STAT::Category::Owned, hero.HeroId, true);
}

// ---- Levels

void HeroDB::reloadHeroLevel(Record& hero, int level)
{
    // Sets the level outright and checks each attribute again, so a lower level locks attributes
    // that a higher one had opened.
    hero.PrevLv = hero.Lv = level;
    for (AttributeData* attribute : hero.Attributes) attribute->Unlocked = level >= attribute->ReqLevel;
}

void HeroDB::noteLevel(const Record& hero)
{
    // Missions hear only of a new highest level. Setting heroLevelMaximum_ back to 0 lets a lower
    // level be reported again.
    if (hero.Lv <= heroLevelMaximum_) return;
    heroLevelMaximum_ = hero.Lv;
    reportGoalToMissions(GoalType::HighestHeroLevel, hero.Lv);
}

bool HeroDB::isLevelUpResource(int heroId, int levels) const
{
    const FloatsInteger* cost = costOfLevels(*this, find(heroId), levels);
    return cost && resources().isUserResCmp(ItemId::Gold, ItemCategory::Gold, *cost);
}

void HeroDB::levelUpBy(const ValueMap& parameters, const Done& done)
{
    heroLevelUp(VMHelper::getInt(parameters, "Id"), VMHelper::getInt(parameters, "Level", 1), done);
}

void HeroDB::heroLevelUp(int heroId, int levels, const Done& done)
{
    if (levels == 0) return;
    Record* hero = find(heroId);
    if (!hero || !hero->isOwned()) return done(nullptr);
    const FloatsInteger* cost = costOfLevels(*this, hero, levels);
    // Paying is part of the condition: without a price nothing is deducted, and if the payment
    // fails the hero comes back unchanged.
    if (!cost || !resources().subUserRes(ItemId::Gold, ItemCategory::Gold, *cost)) return done(hero);

    // Keeps the running total as this purchase left it, so the timer can tell whether another one
    // followed. Three single levels in quick succession capture 1, 2 and 3; only the last timer
    // still finds its own number and reports all three together.
    const int bought = levelUps_[heroId].bought += levels;
    reloadHeroLevel(*hero, hero->Lv + levels);
    reportGoal(GoalType::HeroLevels, levels);
    noteLevel(*hero);

    // On a slow line one request per tap would hold up all others, so there is never more than one report at a time.
    const auto showIfQuiet = [heroId, bought] {
        auto& heroes = table<HeroDB>();
        const LevelUps& counts = heroes.levelUps_[heroId];
        if (counts.bought != bought) return;
        KorvoHeroClassManager::getInstance()->updateHeroStat(heroId, false);
        // If a report is still unanswered, nothing is sent here; settleLevels() sends the rest
        // once the answer is in.
        if (counts.reported == counts.answered) heroes.reportLevels(heroId);
    };
    SelfTimer().setTimeout(showIfQuiet, kQuietMilliseconds);
    logDeed("act_hero_upgrade", {{"hero", heroId}, {"hero_level", hero->Lv}});
    done(hero);
}

void HeroDB::reportLevels()
{
    // The ids come from the map itself, so the lookup in reportLevels() finds an existing entry
    // and adds none during the loop.
    for (const auto& [heroId, levels] : levelUps_) reportLevels(heroId);
}

void HeroDB::reportLevels(int heroId)
{
    LevelUps& counts = levelUps_[heroId];
    // Marks all bought levels as reported and yields the difference. With 15 bought and 12
    // reported, 3 are sent and reported becomes 15, so a second call sends nothing. It doesn't
    // check for a report under way; heroLevelUp() does that before calling.
    const int levels = counts.bought - std::exchange(counts.reported, counts.bought);
    if (levels == 0) return;
    KorvoHeroClassManager::getInstance()->updateHeroStat(heroId, false);
    V2SM::getInstance()->send(V2Type::HeroLevelUp, {{"Id", heroId}, {"Level", levels}},
                              ui::always([heroId, levels](int code) { table<HeroDB>().settleLevels(heroId, levels, code); }));
}

/// Then reports the levels bought in the meantime.
void HeroDB::settleLevels(int heroId, int levels, int code)
{
    LevelUps& counts = levelUps_[heroId];
    // Refused levels count as answered too; otherwise the two totals would never meet again and
    // later purchases would stay unsent. With 3 reported and 5 bought, the answer for 3 makes the
    // totals equal, and the remaining 2 go out.
    counts.answered += levels;
    if (counts.answered == counts.reported) reportLevels(heroId);
    if (code == 0) return Events::send(HeroEvent::StatsChanged);

    // The levels, the gold and the goals on the device differ from the server's.
    heroLevelMaximum_ = 0;
    V2SM::getInstance()->send(V2Type::SyncBasicRes);
    // The stats are updated in the callback rather than right away, when the record may still hold
    // the refused levels.
    GameServer::Cmd10Send::send10012(kRosterAndGoals, [heroId](int) {
        KorvoHeroClassManager::getInstance()->updateHeroStat(heroId, true);
        Events::send(HeroEvent::StatsChanged);
    });
}

void HeroDB::heroRefundLevel(int heroId, const Done& done)
{
    if (!find(heroId)) return done(nullptr);
    // Levels not yet reported go out ahead of the refund, which would otherwise be requested for
    // fewer levels than the device shows.
    reportLevels(heroId);
    ask(V2Type::HeroRefund, heroId, {}, [done](int code, Record& hero) {
        if (code == kTooFewRubies) V2SM::getInstance()->replaceNotification(code, text("ui_0013_52"));
        if (code == kNothingToRefund) V2SM::getInstance()->replaceNotification(code, text("ui_0013_51"));
        // Any refusal ends here with null, before rubies are deducted; the two codes above only
        // change the message.
        if (code != 0) return done(nullptr);

        resources().subUserRes(ItemId::Ruby, ItemCategory::Ruby, kRefundRubies);
        KorvoHeroClassManager::getInstance()->updateHeroStat(hero.HeroId, true);
        done(&hero);
        Events::send(HeroEvent::StatsChanged);
    });
}

// ---- Grades

bool HeroDB::isUpgradeResource(int heroId) const
{
    const Record* hero = find(heroId);
    if (!hero || !hero->isOwned() || hero->Grade >= kTopGrade) return false;
    const Costs& costs = getUpgradeDataList(hero->Grade);
    // An empty list means that no further grade is for sale, not that it is free, so it is tested
    // before the payment.
    return !costs.empty() && Payment::canAfford(heroPriceOf(heroId, costs));
}

void HeroDB::updateHeroNotice(int heroId)
{
    Record* hero = find(heroId);
    if (!hero || !hero->isOwned()) return;
    hero->UpgradeReady = isUpgradeResource(heroId);
    FormationController::getInstance()->syncFormationData(hero);
}

void HeroDB::updateHeroNotices()
{
    // Needs no check for ownership, since updateHeroNotice() skips heroes that aren't owned.
    for (const Record& hero : records_) updateHeroNotice(hero.HeroId);
}

void HeroDB::heroUpgrade(int heroId, const Done& done)
{
    Record* record = find(heroId);
    if (!record || !record->isOwned() || record->Grade >= kTopGrade) return done(nullptr);
    // A hero that merely can't pay is returned unchanged, whereas null means missing, not owned or
    // already at the top grade.
    if (!isUpgradeResource(heroId)) return done(record);

    // Sends outstanding levels before the upgrade, so the requests go out in the order in which
    // the player acted.
    reportLevels(heroId);
    ask(V2Type::HeroUpgrade, heroId, {}, [done](int, Record& hero) {
        StatManager::getInstance()->gradeup(STAT::Category::Owned, hero.HeroId);
        auto* support = BTSManager::getInstance()->findContainer(STAT::Category::Support, &hero);
        // A hero may have no support container. If it has one, it gets the record's grade before
        // gradeup() runs.
        if (support) {
            support->setGrade(hero.Grade);
            support->gradeup();
        }
        Events::send(HeroEvent::StatsChanged);
        done(&hero);
    });
}

// ---- Stones and skins

void HeroDB::heroExtract(int heroId, int stones, const Done& done)
{
    // Without stones no request is sent, and the callback gets null at once.
    if (!find(heroId) || resources().getHeroStoneQuantity(heroId) == 0) return done(nullptr);
    ask(V2Type::HeroExtract, heroId, {{"Quantity", stones}}, [done](int code, Record& hero) { done(code == 0 ? &hero : nullptr); });
}

void HeroDB::changeHeroSkin(int heroId, int skinId, const Done& done)
{
    Record* hero = find(heroId);
    if (hero && hero->ItemSkinId != skinId) {
        // Worn before the server has agreed, so the request below is skipped when the same skin is
        // chosen again.
        hero->ItemSkinId = skinId;
        ask(V2Type::ChangeHeroSkin, heroId, {{"HeroId", heroId}, {"ItemSkinId", skinId}}, [done](int code, Record& wearer) {
            if (code == 0) return;
            // The previous skin may have been refused too.
            GameServer::Cmd10Send::send10012(kRoster, [done, heroId = wearer.HeroId](int) { done(table<HeroDB>().find(heroId)); });
        });
    }
    // Runs without waiting for the answer, also when the skin was already worn; a missing hero
    // gives null.
    done(hero);
}

}  // namespace DB
