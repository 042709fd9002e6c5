#include "battle/characters/EffectDB.h"

namespace DB {

using Struct::EffectData;

namespace {

constexpr Column<EffectData> kColumns[] = {
    {"Id", &EffectData::Id},
    {"AnimNum", &EffectData::AnimNum},
    {"EffectResize", &EffectData::EffectResize},
    {"Anim", &EffectData::Anim},
    {"AnimTargetBone", &EffectData::AnimTargetBone},
};

}  // namespace

EffectDB::EffectDB() { add<Op::GetData>("GetEffectData", &EffectDB::find, "Id"); }

void EffectDB::load(const TSqliteConnection& connection) { effects_.load(connection, "SELECT * FROM tb_type_effect", kColumns); }

}  // namespace DB
