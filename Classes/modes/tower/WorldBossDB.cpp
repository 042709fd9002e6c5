/*
 * Loads the world bosses from the local database and keeps the player's record in memory. The
 * column lists tie each selected column to a struct member, and load fills the four tables from
 * them before it links each stat row to its monster. Ending a fight only compares its damage with
 * the stored best; both callbacks answer at once.
 */
#include "modes/tower/WorldBossDB.h"

namespace DB {

using namespace Struct::WorldBoss;

namespace {

// The table is searched by WorldBossId, not by Id, so that column has to be filled for getUIData
// to find a row.
constexpr Column<UIData> kLookColumns[] = {
    {"Id", &UIData::Id},
    {"WorldBossId", &UIData::WorldBossId},
    {"ElementType", &UIData::ElementType},
    {"WorldBossType", &UIData::WorldBossType},
    {"Icon", &UIData::Icon},
    {"Name", &UIData::Name},
};

constexpr Column<InfoData> kInfoColumns[] = {
    {"Id", &InfoData::Id},
    {"WorldBossId", &InfoData::WorldBossId},
    {"BattleTime", &InfoData::BattleTime},
    {"DropCode", &InfoData::DropCode},
    {"Background", &InfoData::Background},
    {"Bgm", &InfoData::Bgm},
};

using Stats = MobStatData;
// MobId and the two berserk columns belong to this struct; the others are members inherited from
// Renew::MobStatData.
constexpr Column<Stats> kStatColumns[] = {{"Id", &Stats::Id},
                                          {"MobId", &Stats::MobId},
                                          {"BerserkFactor", &Stats::BerserkFactor},
                                          {"BerserkRate", &Stats::BerserkRate},
                                          {"AD", &Stats::AD},
                                          {"HP", &Stats::HP},
                                          {"AS", &Stats::AS},
                                          {"CR", &Stats::CR},
                                          {"CD", &Stats::CD},
                                          {"SC", &Stats::SC},
                                          {"SD", &Stats::SD},
                                          {"DF", &Stats::DF},
                                          {"DW", &Stats::DW},
                                          {"DN", &Stats::DN},
                                          {"HD", &Stats::HD},
                                          {"HR", &Stats::HR},
                                          {"RC", &Stats::RC},
                                          {"RD", &Stats::RD},
                                          {"RE", &Stats::RE}};

// Stat has no column: it is a pointer that load sets afterwards.
constexpr Column<MobData> kMobColumns[] = {
    {"Id", &MobData::Id},
    {"WorldBossId", &MobData::WorldBossId},
    {"MobId", &MobData::MobId},
    {"ElementType", &MobData::ElementType},
    {"PositionId", &MobData::PositionId},
    {"AttackType", &MobData::AttackType},
    {"AttackRange", &MobData::AttackRange},
    {"ActiveSkillId", &MobData::ActiveSkillId},
    {"CharType", &MobData::CharType},
    {"Resize", &MobData::Resize},
    {"Motion", &MobData::Motion},
    {"Skin", &MobData::Skin},
    {"Audio", &MobData::Audio},
};

}  // namespace

WorldBossDB::WorldBossDB()
{
    add<Op::CallbackData>("BeginWorldBoss", &WorldBossDB::callbackBeginWorldBoss);
    add<Op::CallbackData>("EndWorldBoss", &WorldBossDB::callbackEndWorldBoss, "Damage");
    // Both sync messages end in ignore, so they can't overwrite the record kept here.
    add<Op::Sync>("SyncUserWorldBoss", &WorldBossDB::ignore);
    add<Op::Sync>("SyncUserWorldBossList", &WorldBossDB::ignore);
}

void WorldBossDB::load(const TSqliteConnection& connection)
{
    // Loading starts a new record with the default boss and drops any earlier best damage.
    record_.emplace();
    looks_.load(connection, "SELECT * FROM tb_dungeon_world_boss_ui", kLookColumns);
    infos_.load(connection, "SELECT * FROM tb_dungeon_world_boss_info", kInfoColumns);
    stats_.load(connection, "SELECT * FROM tb_dungeon_world_boss_stat", kStatColumns);
    mobs_.load(connection, "SELECT * FROM tb_dungeon_world_boss_data", kMobColumns);

    for (const Stats& stats : stats_) {
        // Both tables must be filled before this step, and stats_ must stay unchanged after it,
        // because the monsters point into its rows. A monster without a matching row keeps a null
        // Stat. If two rows name the same monster, the later one wins.
        if (Mob* mob = mobs_.findBy(&Mob::MobId, stats.MobId)) mob->Stat = &stats;
    }
}

void WorldBossDB::clear()
{
    record_.reset();
    looks_.clear();
    infos_.clear();
    // The monsters go before the stats they point to.
    mobs_.clear();
    stats_.clear();
}

std::vector<const MobData*> WorldBossDB::getMobDataList(int worldBossId)
{
    const auto mobs = mobs_.where([&](const Mob& mob) { return mob.WorldBossId == worldBossId; });
    // Copied through iterators because a list of Mob pointers doesn't convert to a list of const
    // ones. An unknown boss gives an empty list.
    return {mobs.begin(), mobs.end()};
}

void WorldBossDB::callbackEndWorldBoss(const std::string& damage, Done done)
{
    // Compared as numbers, since as text "900" would beat "1000". A weaker result leaves the best
    // as it was, and without a record the damage is dropped.
    if (record_) record_->Damage = std::max(FloatsInteger(record_->Damage), FloatsInteger(damage)).toStrJSON();
    done(nullptr);
}

}  // namespace DB
