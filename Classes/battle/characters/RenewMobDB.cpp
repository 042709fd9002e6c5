#include "battle/characters/RenewMobDB.h"

namespace DB {

using namespace Struct::Renew;

namespace {

constexpr Column<MobData> kSettingColumns[] = {
    {"Id", &MobData::Id},
    {"MobId", &MobData::MobId},
    {"MobSettingId", &MobData::MobSettingId},
    {"MobStatSettingId", &MobData::MobStatSettingId},
    {"PositionId", &MobData::PositionId},
    {"ELType", &MobData::ELType},
    {"SkillId", &MobData::SkillId},
    {"CharType", &MobData::CharType},
    {"Resize", &MobData::Resize},
    {"Skin", &MobData::Skin},
};

constexpr Column<MobInfoData> kInfoColumns[] = {
    {"Id", &MobInfoData::Id},
    {"Race", &MobInfoData::Race},
    {"AttackType", &MobInfoData::AttackType},
    {"AttackRange", &MobInfoData::AttackRange},
    {"Name", &MobInfoData::Name},
    {"Icon", &MobInfoData::Icon},
    {"Motion", &MobInfoData::Motion},
};

constexpr Column<MobStatData> kStatColumns[] = {
    {"Id", &MobStatData::Id},
    {"MobStatSettingId", &MobStatData::MobStatSettingId},
    {"MobType", &MobStatData::MobType},
    {"WoodDrop", &MobStatData::WoodDrop},
    {"CombatRate", &MobStatData::CombatRate},
    {"AD", &MobStatData::AD},
    {"HP", &MobStatData::HP},
    {"AS", &MobStatData::AS},
    {"CR", &MobStatData::CR},
    {"CD", &MobStatData::CD},
    {"SC", &MobStatData::SC},
    {"SD", &MobStatData::SD},
    {"DF", &MobStatData::DF},
    {"DW", &MobStatData::DW},
    {"DN", &MobStatData::DN},
    {"HD", &MobStatData::HD},
    {"HR", &MobStatData::HR},
    {"RC", &MobStatData::RC},
    {"RD", &MobStatData::RD},
    {"RE", &MobStatData::RE},
    {"ADFactor", &MobStatData::ADFactor},
    {"HPFactor", &MobStatData::HPFactor},
    {"REFactor", &MobStatData::REFactor},
    {"WoodFactor", &MobStatData::WoodFactor},
};

}  // namespace

RenewMobDB::RenewMobDB()
{
    add<Op::GetData>("GetMobData", &RenewMobDB::getMobData, "Type", "MobSettingId", "CharType");
    add<Op::GetList>("GetMobDataList", &RenewMobDB::getMobDataList, "Type", "MobSettingId");
}

void RenewMobDB::load(const TSqliteConnection& connection)
{
    waves_.load(connection, "SELECT * FROM tb_mob_setting_new_last", kSettingColumns);
    bosses_.load(connection, "SELECT * FROM tb_boss_setting_new_last", kSettingColumns);
    stats_.load(connection, "SELECT * FROM tb_mob_setting_stat_new_last", kStatColumns);
    infos_.load(connection, "SELECT * FROM tb_mob_new", kInfoColumns);
    link(Enums::MobType::Wave, waves_);
    link(Enums::MobType::Boss, bosses_);
}

void RenewMobDB::link(Enums::MobType type, Rows<MobData>& settings)
{
    for (MobData& mob : settings) {
        mob.Info = infos_.find(mob.MobId);
        mob.Stat = stats_.find(mob.MobStatSettingId);
        bySetting_[{type, mob.MobSettingId}].push_back(&mob);
    }
}

void RenewMobDB::clear()
{
    bySetting_.clear();
    waves_.clear();
    bosses_.clear();
    stats_.clear();
    infos_.clear();
}

std::vector<const MobData*> RenewMobDB::getMobDataList(Enums::MobType type, int mobSettingId) const
{
    const auto found = bySetting_.find({type, mobSettingId});
    return found == bySetting_.end() ? std::vector<const MobData*>() : found->second;
}

const MobData* RenewMobDB::getMobData(Enums::MobType type, int mobSettingId, int charType) const
{
    for (const MobData* mob : getMobDataList(type, mobSettingId)) {
        if (mob->Stat && mob->Stat->MobType == charType) return mob;
    }
    return nullptr;
}

}  // namespace DB
