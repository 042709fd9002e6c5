#include "app/SoundDB.h"

namespace DB {

using Struct::SoundData;

namespace {

constexpr Column<SoundData> kColumns[] = {
    {"Id", &SoundData::Id},   {"TypeVocal", &SoundData::TypeVocal}, {"Sound", &SoundData::Sound},
    {"Etc", &SoundData::Etc}, {"Descript", &SoundData::Descript},
};

}  // namespace

SoundDB::SoundDB()
{
    add<Op::GetData>("GetSoundData", &SoundDB::find, "Id");
    add<Op::GetList>("GetSoundList", &SoundDB::all);
}

void SoundDB::load(const TSqliteConnection& connection) { sounds_.load(connection, "SELECT * FROM tb_type_sound", kColumns); }

}  // namespace DB
