/*
 * Hands the screens sorted lists of dungeon levels, remembers which levels the player has chosen,
 * and works out what a treasure run is worth. The list methods are static and read ModeDB, while
 * the choices are plain pointers into that table's rows, held by the singleton. For treasure runs,
 * the worth of one target gives the number of targets, and both together give the reward of a
 * perfect run. The reward of a real run is passed on through PlayerPrefs.
 */
#include "modes/dungeon/ModeDataManager.h"

#include "app/EventLogManager.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "battle/characters/MobDataManager.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "modes/dungeon/ModeDB.h"

#include <cmath>

using namespace engine;
using DB::sortedBy;

namespace {

using Boss = ModeDataManager::Boss;
using Daily = ModeDataManager::Daily;
using Treasure = ModeDataManager::Treasure;

// The choices point at rows that the table owns only until a restart, so they must be dropped
// then, or they would dangle.
const ResetAtRestart resetAtRestart(Reset::Managers, [] { ModeDataManager::getInstance()->dailyReset(); });

DB::ModeDB& levels() { return DB::table<DB::ModeDB>(); }

/// True for a row that has its own id as its growth, which means that it doesn't grow.
bool hasFixedBonus(const Treasure& level) { return level.QuantityLimitBuildUp == float(level.Id); }

// What one target is worth, converted from thousandths. With QuantityOnce 1500, Level 3 and
// QuantityOnceBuildUp 100 it is (1500 + 300) * 0.001 = 1.8. A level that doesn't grow gets a bonus
// of 1 thousandth instead, so 1.501.
float worthOfTarget(const Treasure& level)
{
    // Widened before multiplying, so a high level with a large growth can't overflow an int.
    const std::int64_t bonus = hasFixedBonus(level) ? 1 : std::int64_t(level.Level) * level.QuantityOnceBuildUp;
    return float(level.QuantityOnce + bonus) * 0.001f;
}

/// The coin game's score for that many hits in a row.
std::int64_t comboSum(std::int64_t hits)
{
    // Combo level n ends at hit n * (n + 3), so after 4, 10, 18 and so on, and each hit adds its
    // level. Twelve hits give 4 * 1 + 6 * 2 + 2 * 3 = 22. The loop steps over whole levels, not
    // hits, which keeps it short for large counts.
    std::int64_t sum = 0, counted = 0;
    for (std::int64_t level = 1; counted < hits; ++level) {
        const std::int64_t reached = std::min(hits, ModeDataManager::lastComboOf(level));
        sum += level * (reached - counted);
        counted = reached;
    }
    return sum;
}

}  // namespace

// --- The levels

std::vector<Boss*> ModeDataManager::getBossDungeonGroupList(int dungeonType)
{
    return sortedBy(levels().getBossGroupList(dungeonType), &Boss::DungeonGroup);
}

std::vector<Boss*> ModeDataManager::getBossDungeonDataList(int dungeonType, int group)
{
    return sortedBy(levels().getBossDataList(dungeonType, group), &Boss::Rank);
}

Boss* ModeDataManager::getBossDungeonData(int dungeonType, int group, int rank) { return levels().getBossData(dungeonType, group, rank); }

std::vector<Daily*> ModeDataManager::getDailyDataListByELType() { return sortedBy(levels().getDailyDataListByELType(), &Daily::DungeonId); }

std::vector<Daily*> ModeDataManager::getDailyDungeonList(int dungeonId)
{
    return sortedBy(levels().getDailyDataList(dungeonId), &Daily::Rank);
}

Daily* ModeDataManager::getDailyDungeonData(int dungeonId, int rank) { return levels().getDailyData(dungeonId, rank); }

std::vector<Treasure*> ModeDataManager::getTreasureDungeonGroupList()
{
    return sortedBy(levels().getTreasureGroupList(), &Treasure::DungeonId);
}

std::vector<Treasure*> ModeDataManager::getTreasureDungeonList(int dungeonId)
{
    return sortedBy(levels().getTreasureDataList(dungeonId), &Treasure::Difficulty);
}

Treasure* ModeDataManager::getTreasureDungeonData(int dungeonId, int difficulty) { return levels().getTreasureData(dungeonId, difficulty); }

// --- The player's choice

const ModeDataManager::Fight* ModeDataManager::getSelectedFight(ModeType mode) const
{
    // A mode that was never chosen and one set to null give the same answer.
    const auto chosen = fights_.find(mode);
    return chosen == fights_.end() ? nullptr : chosen->second;
}

const Boss* ModeDataManager::getSelectedBoss(ModeType mode) const
{
    // The map keeps only the base type, so the cast is right only if setSelectedFight got a level
    // of that mode. Checking the mode keeps a daily level from being read as a boss level.
    return mode == ModeType::BossDungeon || mode == ModeType::RelicDungeon ? static_cast<const Boss*>(getSelectedFight(mode)) : nullptr;
}

const Daily* ModeDataManager::getSelectedDaily() const { return static_cast<const Daily*>(getSelectedFight(ModeType::DailyDungeon)); }

int ModeDataManager::getSelectedDailyDungeonId() const { return getSelectedDaily() ? getSelectedDaily()->DungeonId : 0; }

void ModeDataManager::clearSelection()
{
    fights_.clear();
    treasure_ = treasureDungeon_ = nullptr;
}

// --- A treasure run

int ModeDataManager::getTreasureDungeonMobCnt(const Treasure* level)
{
    // Also keeps the division below from dividing by zero.
    if (!level || worthOfTarget(*level) <= 0) return 0;
    const float bonus = hasFixedBonus(*level) ? 1 : float(level->Level) * level->QuantityLimitBuildUp;
    // Rounds to the nearest whole target: a limit of 100 with a bonus of 7.5 and a worth of 1.8
    // gives 59.7, so 60 targets. The clamp comes before the conversion, because a float outside an
    // int's range has no defined result.
    return int(std::clamp(std::floor((float(level->QuantityLimit) + bonus) / worthOfTarget(*level) + 0.5f), 0.f, 1e9f));
}

FloatsInteger ModeDataManager::getTreasureDungeonPerDropQnty(const Treasure* level)
{
    if (!level) return {};
    // In the gold game the worth is a multiplier on the gold that a monster drops, not an amount.
    if (level->getType() == TreasureDungeonType::Gold)
        return MobDataManager::getTreasureDropGold(false) * FloatsInteger(format("%.06f", worthOfTarget(*level)));
    // Coins leave the growth out: with the numbers at worthOfTarget, a key target gives 1.8 but a
    // coin target 1.5.
    const bool grows = level->getType() != TreasureDungeonType::Coin;
    return FloatsInteger(format("%.06f", grows ? worthOfTarget(*level) : float(level->QuantityOnce) * 0.001f));
}

FloatsInteger ModeDataManager::getTreasureDungeonPerfectReward(const Treasure* level)
{
    // Zero for a null level, for which the switch then falls to the default. The 64 bits keep the
    // products below from overflowing.
    const std::int64_t targets = getTreasureDungeonMobCnt(level);
    const FloatsInteger each = getTreasureDungeonPerDropQnty(level);
    switch (level ? level->getType() : TreasureDungeonType::None) {
        case TreasureDungeonType::Gold:
            return each * targets;
        case TreasureDungeonType::Key:
            // Half of the targets count once and half kPowerFactor times, so each pair is worth 6.
            // With 61 targets that is 30 * 6 = 180, as the odd one is dropped.
            return each * (targets / 2 * (1 + kPowerFactor));
        case TreasureDungeonType::Ruby:
            return each * (targets * 2);
        case TreasureDungeonType::Coin:
            return each * comboSum(targets);
        default:
            return {};
    }
}

void ModeDataManager::saveTreasureDungeonReward(const FloatsInteger& reward) const
{
    if (!treasure_) return;
    auto* prefs = PlayerPrefs::getInstance();
    const bool isGold = treasure_->getType() == TreasureDungeonType::Gold;
    prefs->setForKey("DungeonType", treasure_->DungeonType);  // nothing here reads it yet
    // Both keys are written every time, one of them as zero, so that an amount from an earlier run
    // of another type can't be counted with this one. Gold is stored as text, the other rewards as
    // an int.
    prefs->setForKey(PlayCounters::kTreasureGold, isGold ? reward.toSimpleString() : "0");
    prefs->setForKey(PlayCounters::kTreasureCount, isGold ? 0 : reward.toInt());
}

void ModeDataManager::resetTreasureData() { levels().resetTreasureData(); }

void ModeDataManager::createErrorPopup() { StageController::getInstance()->showErrorPopup(); }

void ModeDataManager::sendDungeonEventLog(ModeType mode, LogStep step)
{
    constexpr struct {
        ModeType mode;
        std::string_view opened, begun;
    } kEvents[] = {
        {ModeType::TreasureDungeon, "tuto_09_tab5", "dungeon_treadungeon_begin"},
        {ModeType::BossDungeon, "tuto_08_tab4", "dungeon_bossdungeon_begin"},
        {ModeType::DailyDungeon, "tuto_12_tab8", "dungeon_dailydungeon_begin"},
        {ModeType::RelicDungeon, "tuto_11_tab7", "dungeon_relicdungeon_begin"},
    };
    // A mode without an entry in the table sends nothing.
    for (const auto& events : kEvents) {
        if (events.mode == mode) EventLogManager::getInstance()->send(step == LogStep::Begun ? events.begun : events.opened);
    }
}
