/*
 * Keeps the stage's party in memory and other modes' parties as hero ids in PlayerPrefs, and reads
 * both through the same calls. Records come in through addHeroData() and the initStage calls;
 * heroEntries_ and stage_ hold copies, which syncFormationData() refreshes. getFormationHeroes()
 * picks stage_ or the device by mode, and lineups, counts and pickers build on it. Saving the
 * stage's party changes only the records and stage_. sendServerSaveFormation() then compares
 * stage_ with an earlier lineup, so a caller has to take that lineup before it saves.
 */
#include "party/FormationController.h"

#include "app/LanguageManager.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharObject.h"
#include "engine/core/Format.h"
#include "events/missions/Goals.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/Heroes.h"
#include "modes/dungeon/ModeDataManager.h"
#include "net/V2SM.h"
#include "party/ModeKeys.h"
#include "stats/BTSManager.h"

#include <algorithm>
#include <cstdlib>

using Entry = FormationController::Entry;
using Record = FormationController::Record;
using Formation = FormationController::Formation;
using Lineup = FormationController::Lineup;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { FormationController::getInstance()->dailyReset(); });

constexpr FormationType kHalves[] = {FormationType::Battle, FormationType::Support};

/// Where a mode keeps its party on the device, as four hero ids.
struct LocalKeys {
    ModeType mode;
    const char* battle;
    const char* support;
};

// A mode without a row here reads the stage's party and saves nothing of its own. The strings are
// the names under which parties already lie on devices: after a change to one, the old party is no
// longer found and the mode reads four empty places.
constexpr LocalKeys kLocalKeys[] = {
    {ModeType::BossDungeon, "save.mode.boss", "save.mode.boss.support"},
    {ModeType::DailyDungeon, "save.mode.daily.%d", "save.mode.daily.support.%d"},
    {ModeType::RelicDungeon, "save.mode.artifact", "save.mode.artifact.support"},
    {ModeType::Tower, "Key::SaveTowerFormation", "Key::SaveTowerSupport"},
    {ModeType::WorldBoss, "Key::SaveWorldBossFormation.%d", "Key::SaveWorldBossSupport.%d"},
};

const LocalKeys* findKeys(ModeType mode)
{
    const auto* keys = std::ranges::find(kLocalKeys, mode, &LocalKeys::mode);
    return keys == std::end(kLocalKeys) ? nullptr : keys;
}

bool isKeptLocally(ModeType mode) { return findKeys(mode) != nullptr; }
bool isBattle(FormationType type) { return type == FormationType::Battle; }
FormationType otherHalf(FormationType type) { return isBattle(type) ? FormationType::Support : FormationType::Battle; }

std::string localKey(ModeType mode, FormationType type)
{
    const LocalKeys* keys = findKeys(mode);
    // The empty key stands for a mode without a row, and saveLocalFormationData() relies on it to
    // write nothing.
    return keys ? keyForMode(mode, isBattle(type) ? keys->battle : keys->support) : "";
}

std::vector<int> savedHeroes(const std::string& key)
{
    std::vector<int> heroIds;
    // A key that was never written reads as four empty places. A piece that isn't a number becomes
    // 0 in atoi(), which is an empty place too.
    const std::string saved = PlayerPrefs::getInstance()->getForKey(key, "0,0,0,0");
    for (const std::string& piece : LanguageManager::splitString(saved, ",")) heroIds.push_back(std::atoi(piece.c_str()));
    return heroIds;
}

int heroAt(const Lineup& lineup, int place) { return lineup.contains(place) ? lineup.at(place) : 0; }

// Returns a pointer into the map itself, so syncFormationData() can change a stage entry through
// it. Null means that no place holds the hero. Don't ask for id 0: it would find the first empty
// place.
template <class Map>
auto* findHolder(Map& formation, int heroId)
{
    const auto holder = std::ranges::find(formation, heroId, [](const auto& place) { return place.second.HeroId; });
    return holder == formation.end() ? nullptr : &holder->second;
}

// Leaves PositionId, SupportSlot and ActiveState alone, so an entry keeps its place in the party
// while the hero's level or power is refreshed.
void copyDisplayData(Entry& entry, const Record& hero)
{
    entry.HeroId = hero.HeroId;
    entry.Lv = hero.Lv;
    entry.Grade = hero.Grade;
    entry.Quantity = hero.Quantity;
    entry.StoneQuantity = hero.StoneQuantity;
    entry.BattlePower = hero.BattlePower;
    entry.UpgradeReady = hero.UpgradeReady;
    // Without BasicData, the five fields below keep what the entry had.
    if (!hero.BasicData) return;
    entry.Sorting = hero.BasicData->Sorting;
    entry.HeroClass = hero.BasicData->HeroClass;
    entry.ELType = hero.BasicData->ELType;
    entry.Icon = hero.BasicData->Icon;
    entry.StoneIcon = hero.BasicData->StoneIcon;
}

/// Works for a record or an entry. Place 0 takes the hero out.
template <class Hero>
void setPlace(Hero& hero, FormationType type, int place)
{
    // At least one of the two numbers is cleared, so a hero can't stand in both halves. Battle
    // with place 8 gives PositionId 8, SupportSlot 0 and Fighting; Support with place 3 gives 0, 3
    // and Supporting.
    hero.PositionId = isBattle(type) ? place : 0;
    hero.SupportSlot = isBattle(type) ? 0 : place;
    hero.ActiveState = place == 0 ? HeroState::Idle : isBattle(type) ? HeroState::Fighting : HeroState::Supporting;
}

Entry entryAt(FormationType type, int place, const Record* hero)
{
    Entry entry;
    setPlace(entry, type, place);
    // setPlace() has just marked the entry as Fighting or Supporting, so an empty place has to be
    // set to NotOwned after it. It keeps its place number, with HeroId 0.
    if (hero)
        copyDisplayData(entry, *hero);
    else
        entry.ActiveState = HeroState::NotOwned;
    return entry;
}

}  // namespace

void FormationController::init()
{
    heroList_.clear();
    heroEntries_.clear();
    changeHeroState_.clear();
    // Creates all four places of both halves, empty. Other methods count on these keys:
    // placeOnStage() refuses a place that isn't in the map, and saving walks over the entries that
    // exist.
    for (const FormationType type : kHalves) {
        for (const int place : placesOf(type)) stage_[type][place] = entryAt(type, place, nullptr);
    }
}

// ---- The hero table's records

void FormationController::addHeroData(const Record* hero)
{
    if (!hero) return;
    // Adding to the end of a deque doesn't move its elements, so pointers from findHeroEntry()
    // stay valid as more heroes arrive. They end with init().
    if (!findHeroEntry(hero->HeroId)) heroEntries_.emplace_back().HeroId = hero->HeroId;
    syncFormationData(hero);
}

void FormationController::syncFormationData(const Record* hero)
{
    if (!hero) return;
    const auto own = std::ranges::find(heroEntries_, hero->HeroId, &Entry::HeroId);
    if (own == heroEntries_.end()) return;
    copyDisplayData(*own, *hero);
    own->SupportSlot = hero->SupportSlot;
    // This entry belongs to no mode, so each owned state becomes Idle: Fighting (2) and Supporting
    // (6) both give 1. Only the entries of a party tell whether the hero fights or supports.
    own->ActiveState = hero->ActiveState > 0 ? HeroState::Idle : HeroState::NotOwned;

    for (Formation* formation : {&stage_.battle, &stage_.support}) {
        if (Entry* entry = findHolder(*formation, hero->HeroId)) copyDisplayData(*entry, *hero);
    }
}

// The record must not be null here. Place 0 belongs to neither half, so a record without a place
// changes nothing.
void FormationController::initStageFormationData(const Record* hero) { placeOnStage(FormationType::Battle, hero->PositionId, *hero); }
void FormationController::initStageSupportData(const Record* hero) { placeOnStage(FormationType::Support, hero->SupportSlot, *hero); }

void FormationController::placeOnStage(FormationType type, int place, const Record& hero)
{
    if (!stage_[type].contains(place)) return;
    // The hero leaves its former place in either half before it gets the new one, so it never
    // stands on the stage twice. Whoever held the new place is overwritten; that hero's record
    // isn't touched here.
    for (const FormationType half : kHalves) {
        for (auto& [formerPlace, entry] : stage_[half]) {
            if (entry.HeroId == hero.HeroId) entry = entryAt(half, formerPlace, nullptr);
        }
    }
    stage_[type][place] = entryAt(type, place, &hero);
}

// ---- Reading

Formation FormationController::getFormationHeroes(ModeType mode, FormationType type) const
{
    if (!isKeptLocally(mode)) return isBattle(type) ? stage_.battle : stage_.support;

    std::vector<int> heroIds = getLocalFormationList(mode, type);
    // Brings the saved list to exactly four ids, padding with 0 or cutting the rest, so that the
    // iterator below can't run past the end. The ids are matched to placesOf() by order: the third
    // one in a battle half goes to cell 6. An id that heroes::find() doesn't know leaves its place
    // empty.
    heroIds.resize(placesOf(type).size());
    auto heroId = heroIds.begin();
    Formation formation;
    for (const int place : placesOf(type)) formation[place] = entryAt(type, place, heroes::find(*heroId++));
    return formation;
}

std::vector<int> FormationController::getLocalFormationList(ModeType mode, FormationType type) const
{
    return savedHeroes(localKey(mode, type));
}

Lineup FormationController::getLineup(ModeType mode, FormationType type) const
{
    Lineup lineup;
    for (const auto& [place, entry] : getFormationHeroes(mode, type)) lineup[place] = entry.HeroId;
    return lineup;
}

int FormationController::getFormationHeroesCount(ModeType mode, FormationType type) const
{
    if (mode != ModeType::Stage && !isKeptLocally(mode)) return 0;
    return int(std::ranges::count_if(getLineup(mode, type), [](const auto& place) { return place.second != 0; }));
}

FloatsInteger FormationController::getTotalHeroBP(ModeType mode) const
{
    FloatsInteger total;
    // Only the battle half counts; supporters add nothing.
    for (const auto& [position, heroId] : getLineup(mode, FormationType::Battle)) {
        if (const Record* hero = heroes::find(heroId)) total += hero->BattlePower;
    }
    return total;
}

bool FormationController::fightsBesideStage(int heroId) const
{
    std::vector<std::string> keys;
    for (const LocalKeys& each : kLocalKeys) keys.push_back(keyForMode(each.mode, each.battle));
    const char* ofDailyDungeons = findKeys(ModeType::DailyDungeon)->battle;  // including those not chosen now
    for (const auto* dungeon : ModeDataManager::getDailyDataListByELType())
        keys.push_back(engine::format(ofDailyDungeons, dungeon->DungeonId));
    // Looks at battle halves only, so a hero who merely supports in such a mode doesn't count. The
    // id must be a real hero's, because 0 would match any empty place.
    return std::ranges::any_of(keys, [heroId](const std::string& key) { return std::ranges::count(savedHeroes(key), heroId) > 0; });
}

const Entry* FormationController::findHeroEntry(int heroId) const
{
    const auto own = std::ranges::find(heroEntries_, heroId, &Entry::HeroId);
    return own == heroEntries_.end() ? nullptr : &*own;
}

std::vector<Entry> FormationController::getHeroes(ModeType mode, FormationType type, int heroClass, bool ownedOnly)
{
    // Refreshes the copies from the records before they are listed. The sync only rewrites
    // existing entries, so this loop over heroEntries_ stays valid.
    for (const Entry& own : heroEntries_) syncFormationData(heroes::find(own.HeroId));
    const Formation asked = getFormationHeroes(mode, type);
    const Formation other = getFormationHeroes(mode, otherHalf(type));

    heroList_.clear();
    for (const Entry& own : heroEntries_) {
        if (heroClass != 0 && own.HeroClass != heroClass) continue;
        const Entry* placed = findHolder(asked, own.HeroId);
        // An owned hero who stands in the other half is shown with that entry, so a picker for
        // supporters can see who is already fighting. Heroes in neither half are shown with their
        // own entry.
        if (!placed && own.ActiveState != HeroState::NotOwned) placed = findHolder(other, own.HeroId);
        const Entry& entry = placed ? *placed : own;
        if (!ownedOnly || entry.ActiveState != HeroState::NotOwned) heroList_.push_back(entry);
    }

    // Every part of the tuple sorts from high to low. Battle cells therefore come as 8, 6, 4, 2,
    // and heroes outside the asked half follow with 0. Among those, owned ones come first, then
    // higher Grade, Lv and Sorting. Equal heroes keep the order of heroEntries_.
    std::ranges::stable_sort(heroList_, std::greater(), [&](const Entry& entry) {
        const int place = !findHolder(asked, entry.HeroId) ? 0 : isBattle(type) ? entry.PositionId : entry.SupportSlot;
        return std::tuple(place, entry.ActiveState != HeroState::NotOwned, entry.Grade, entry.Lv, entry.Sorting);
    });
    return heroList_;
}

int FormationController::getSelectedHeroIndex(int heroId) const
{
    return int(std::ranges::find(heroList_, heroId, &Entry::HeroId) - heroList_.begin());
}

// ---- Changing

void FormationController::saveFormation(ModeType mode, FormationType type, const Lineup& lineup, Done done)
{
    if (mode == ModeType::Stage)
        saveStageFormationData(type, lineup);
    else
        saveLocalFormationData(mode, type, lineup);
    done();
}

void FormationController::saveStageFormationData(FormationType type, const Lineup& lineup)
{
    // First empties the whole half and frees its heroes' records, so that a hero left out of the
    // new lineup ends up Idle. The record has to be looked up before the entry is blanked, since
    // that wipes the id.
    for (auto& [place, entry] : stage_[type]) {
        Record* hero = heroes::find(entry.HeroId);
        entry = entryAt(type, place, nullptr);
        if (!hero) continue;
        setPlace(*hero, type, 0);
        syncFormationData(hero);
    }
    for (const int place : placesOf(type)) {
        Record* hero = heroes::find(heroAt(lineup, place));
        if (!hero) continue;
        // A hero taken from the other half moves over completely: setPlace() clears its former
        // number in the record, and placeOnStage() empties its former place.
        setPlace(*hero, type, place);
        placeOnStage(type, place, *hero);
        syncFormationData(hero);
    }
}

void FormationController::saveLocalFormationData(ModeType mode, FormationType type, const Lineup& lineup)
{
    const std::string key = localKey(mode, type);
    if (key.empty()) return;
    // Writes the ids in the order of placesOf(), the order in which getFormationHeroes() reads
    // them. A battle lineup of {2: 11, 8: 14} is saved as "11,0,0,14".
    const auto hero = [&](int index) { return heroAt(lineup, placesOf(type)[index]); };
    PlayerPrefs::getInstance()->setForKey(key, engine::format("%d,%d,%d,%d", hero(0), hero(1), hero(2), hero(3)));
}

void FormationController::autoSaveLocalFormation(ModeType mode, const DB::Struct::Renew::DungeonFightData* level)
{
    if (level) ModeDataManager::getInstance()->setSelectedFight(mode, level);
    // The stage's lineup comes from memory, so choosing another level above doesn't affect what is
    // copied, only the key that it is saved under.
    for (const FormationType type : kHalves) saveFormation(mode, type, getLineup(ModeType::Stage, type));
}

// ---- Reporting to the server

bool FormationController::compareFormationData(FormationType type, const Lineup& previous)
{
    return std::ranges::all_of(stage_[type], [&](const auto& place) {
        return !previous.contains(place.first) || previous.at(place.first) == place.second.HeroId;
    });
}

void FormationController::addHeroState(int heroId, int place)
{
    if (heroId != 0) changeHeroState_[heroId] = place;
}

void FormationController::sendServerSaveFormation(FormationType type, const Lineup& previous, Done answered)
{
    if (compareFormationData(type, previous)) return;
    // The order matters: everyone from before is first marked as taken out, then those now on the
    // stage overwrite that with their place. If 11 stood on 2 and 12 on 4, and now only 12 stands
    // on 2, the result is 11: 0 and 12: 2.
    for (const auto& [place, heroId] : previous) addHeroState(heroId, 0);
    for (const auto& [place, entry] : stage_[type]) addHeroState(entry.HeroId, place);

    if (!isBattle(type))
        reapplySupportBuffs();
    else if (findHolder(stage_.battle, DB::Quest::kGuideHero))
        reportGoal(GoalType::GuideHeroPlaced);

    using GameServer::V2Type;
    // The callback runs whatever code the answer carries, and the code isn't passed on.
    V2SM::getInstance()->send(isBattle(type) ? V2Type::HeroStates : V2Type::HeroSupporter, [answered](int) { answered(); });
}

void FormationController::reapplySupportBuffs()
{
    // The whole category is removed first, because buffs of supporters who have left would
    // otherwise stay.
    BTSManager::getInstance()->removeContainerMap(STAT::Category::Support);
    giveSupportBuffs(ModeType::Stage, KorvoObjectController::getInstance()->findCharBattle(IdentityType::Hero));
}

void FormationController::giveSupportBuffs(ModeType mode, const std::vector<CharObject*>& fighters) const
{
    // The mode decides whose support is given, the caller decides who receives it. Buffs given
    // earlier aren't removed here.
    for (const auto& [slot, heroId] : getLineup(mode, FormationType::Support))
        BTSManager::getInstance()->giveBuff(STAT::Category::Support, heroes::find(heroId), fighters);
}

// ---- The grid

engine::Vec2 FormationController::getCharPosition(int cell, IdentityType side)
{
    constexpr float kHeroColumns[] = {286, 187, 74};
    constexpr float kOtherColumns[] = {354, 453, 566};
    constexpr float kRows[] = {560, 440, 320};

    // Cells are numbered down each column, starting at the front. Cell 6 has column (6 - 1) / 3 =
    // 1 and row (6 - 1) % 3 = 2, so a hero stands at (187, 320) and the other side at (453, 319).
    // The front columns, 286 and 354, are nearest to each other.
    if (cell < 1 || cell > 9) return {};
    const int column = (cell - 1) / 3;
    const float y = kRows[(cell - 1) % 3];
    // One point lower, so the two sides never share a drawing order.
    return side == IdentityType::Hero ? engine::Vec2{kHeroColumns[column], y} : engine::Vec2{kOtherColumns[column], y - 1};
}

HVType FormationController::getHorizontalID(int cell)
{
    constexpr HVType kRows[] = {HVType::TopRow, HVType::MiddleRow, HVType::BottomRow};
    // Cells 1, 4 and 7 share the top row. A cell outside the grid gets the zero value instead of
    // reading past the array.
    return cell < 1 || cell > 9 ? HVType{} : kRows[(cell - 1) % 3];
}

HVType FormationController::getVerticalID(int cell)
{
    constexpr HVType kColumns[] = {HVType::FrontColumn, HVType::MiddleColumn, HVType::BackColumn};
    // Cells 4 to 6 all give 1 and so the middle column.
    return cell < 1 || cell > 9 ? HVType{} : kColumns[(cell - 1) / 3];
}
