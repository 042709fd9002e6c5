/*
 * Gives typed access to the engine's preferences and decides how each key is stored and flushed.
 * Reads and writes of integers first check whether the key is an amount, which is kept as text.
 * Each typed write ends with a flush: integers and texts choose between two kinds by key, floats
 * and bools use the ordinary one. The resets remove whole lists of keys and flush once at the end.
 * The class holds no state of its own here, so the lists of keys above the methods determine its
 * behaviour.
 */
#include "app/PlayerPrefs.h"

#include "battle/stage/PlayCounters.h"
#include "engine/storage/Preferences.h"
#include "foundation/FloatsInteger.h"

#include <algorithm>

using engine::Preferences;

namespace {

// Amounts outgrow every integer, so they are stored as texts, even for code that reads them as integers.
constexpr std::string_view kAmounts[] = {PlayCounters::kWood, PlayCounters::kGold, PlayCounters::kKCoin};

// Several of these change every second during play.
constexpr std::string_view kCounts[] = {
    PlayCounters::kWood,
    PlayCounters::kWoodTimes,
    PlayCounters::kKCoin,
    PlayCounters::kStageCount,
    PlayCounters::kStageKills.normal,
    PlayCounters::kStageKills.elite,
    PlayCounters::kStageKills.boss,
    PlayCounters::kDungeonKills.normal,
    PlayCounters::kDungeonKills.elite,
    PlayCounters::kDungeonKills.boss,
};

// kPlayTime is in this list and in the dungeon's, so resetting either kind of play also clears the
// play time. A new counter must be added to the list of each play that should clear it.
constexpr std::string_view kStageKeys[] = {
    PlayCounters::kStagePlayId,     PlayCounters::kStageKills.normal, PlayCounters::kStageKills.elite,
    PlayCounters::kStageKills.boss, PlayCounters::kPlayTime,          PlayCounters::kStageCount,
};
constexpr std::string_view kDungeonKeys[] = {
    PlayCounters::kDungeonPlayId, PlayCounters::kDungeonKills.normal, PlayCounters::kDungeonKills.elite, PlayCounters::kDungeonKills.boss,
    PlayCounters::kPlayTime,      PlayCounters::kDungeonCount,        PlayCounters::kTreasureGold,       PlayCounters::kTreasureCount,
};
// These go with the stage's keys too, since resetSyncStageData() ends by resetting the resources.
constexpr std::string_view kResourceKeys[] = {
    PlayCounters::kWood, PlayCounters::kWoodTimes, PlayCounters::kGold, PlayCounters::kKCoin,
    PlayCounters::kKeys, "local.save.levelstone",  "local.save.ruby",
};
constexpr std::string_view kDailyKeys[] = {"event.disabled.time.20210128"};
constexpr std::string_view kAccountKeys[] = {
    "isShopContract",   "isTermsAgreed",  "initBattleLeagueParty",           "initBattleLeagueParty2",
    "local.save.keyId", "is.display.fps", "local.save.ui.userresource.list", PlayCounters::kStageReport,
};

// The keys of parties and choices contain the ids of dungeons and bosses. A login may come before the tables with those ids, so whole
// families of keys are removed.
constexpr std::string_view kAccountFamilies[] = {
    "local.save.carried.",      "save.client.goaltype.count.",     "equip.formation.", "save.dungeon.", "save.mode.", "Key::Save",
    "SaveBattleLeagueSupport_", "SaveEquipFormationBattleLeauge_",
};

bool isAmount(std::string_view key) { return std::ranges::find(kAmounts, key) != std::end(kAmounts); }

// Counts have a flush of their own. The two lists are independent: kGold is an amount but not a
// count, so it takes the ordinary flush.
void keep(std::string_view key) { std::ranges::count(kCounts, key) > 0 ? Preferences::flushCounts() : Preferences::flush(); }

template <class Keys>
void removeKeys(const Keys& keys)
{
    // Removes without flushing, so that several lists can share one write; the caller has to
    // finish with saveLocalData().
    for (const auto key : keys) Preferences::remove(key);
}

}  // namespace

int PlayerPrefs::getForKey(std::string_view key, int fallback) const
{
    if (!isAmount(key)) return Preferences::getInt(key, fallback);
    // An amount is read back from its text. The key is looked up first, because a missing one must
    // give the fallback and not a number made from a missing text.
    return Preferences::has(key) ? FloatsInteger(Preferences::getText(key)).toInt() : fallback;
}

float PlayerPrefs::getForKey(std::string_view key, float fallback) const { return Preferences::getFloat(key, fallback); }

bool PlayerPrefs::getForKey(std::string_view key, bool fallback) const { return Preferences::getBool(key, fallback); }

std::string PlayerPrefs::getForKey(std::string_view key, std::string_view fallback) const { return Preferences::getText(key, fallback); }

void PlayerPrefs::setForKey(std::string_view key, int value)
{
    // The amount becomes text and goes to the text overload, which also does the flush. Storing it
    // with setInt() would bypass the form in which getForKey() reads it.
    if (isAmount(key)) return setForKey(key, FloatsInteger(value).toSimpleString());
    Preferences::setInt(key, value);
    keep(key);
}

void PlayerPrefs::setForKey(std::string_view key, float value)
{
    Preferences::setFloat(key, value);
    Preferences::flush();
}

void PlayerPrefs::setForKey(std::string_view key, bool value)
{
    Preferences::setBool(key, value);
    Preferences::flush();
}

void PlayerPrefs::setForKey(std::string_view key, std::string_view value)
{
    Preferences::setText(key, value);
    keep(key);
}

engine::Value PlayerPrefs::getValueForKey(std::string_view key, const engine::Value& fallback) const
{
    // The fallback's type picks the overload, so a caller must pass a fallback of the type that
    // was stored. With any other type the fallback comes back and the key isn't read.
    if (fallback.isInt()) return getForKey(key, fallback.getInt());
    if (fallback.isFloat()) return getForKey(key, fallback.getFloat());
    if (fallback.isBool()) return getForKey(key, fallback.getBool());
    if (fallback.isText()) return getForKey(key, fallback.getText());
    return fallback;
}

void PlayerPrefs::setValueForKey(std::string_view key, const engine::Value& value)
{
    // A value of another type matches no branch, so the key keeps what it had and nothing is
    // flushed.
    if (value.isInt())
        setForKey(key, value.getInt());
    else if (value.isFloat())
        setForKey(key, value.getFloat());
    else if (value.isBool())
        setForKey(key, value.getBool());
    else if (value.isText())
        setForKey(key, value.getText());
}

void PlayerPrefs::resetKeyData(std::string_view key) { Preferences::remove(key); }

void PlayerPrefs::saveLocalData() { Preferences::flush(); }

void PlayerPrefs::resetSyncStageData()
{
    removeKeys(kStageKeys);
    // The stage's keys have been removed but not flushed yet; this call removes the resources and
    // then flushes both groups together.
    resetSyncResourceData();
}

void PlayerPrefs::resetSyncDungeonData()
{
    removeKeys(kDungeonKeys);
    saveLocalData();
}

void PlayerPrefs::resetSyncResourceData()
{
    removeKeys(kResourceKeys);
    saveLocalData();
}

void PlayerPrefs::resetDailyData()
{
    removeKeys(kDailyKeys);
    saveLocalData();
}

void PlayerPrefs::resetAllData()
{
    // All lists and families are removed before the single flush at the end. Keys in none of them
    // stay, such as "language.selected" and "game.speck", so a new key of the account must be
    // added to a list or begin with a listed prefix.
    removeKeys(kStageKeys);
    removeKeys(kDungeonKeys);
    removeKeys(kResourceKeys);
    removeKeys(kDailyKeys);
    removeKeys(kAccountKeys);
    for (const auto family : kAccountFamilies) Preferences::removePrefix(family);
    saveLocalData();
}
