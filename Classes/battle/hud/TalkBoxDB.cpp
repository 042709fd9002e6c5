#include "battle/hud/TalkBoxDB.h"

namespace DB {

using Struct::TalkBoxData;

namespace {

constexpr Column<TalkBoxData> kColumns[] = {
    {"Id", &TalkBoxData::Id},
    {"PlayType", &TalkBoxData::PlayType},
    {"TextJson", &TalkBoxData::TextJson},
    {"TextLimit", &TalkBoxData::TextLimit},
    {"TextRand", &TalkBoxData::TextRand},
};

}  // namespace

TalkBoxDB::TalkBoxDB() { add<Op::GetData>("GetData", &TalkBoxDB::find, "PlayType"); }

void TalkBoxDB::load(const TSqliteConnection& connection) { sets_.load(connection, "SELECT * FROM tb_talkbox_info", kColumns); }

}  // namespace DB
