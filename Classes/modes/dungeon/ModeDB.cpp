/*
 * Loads the levels of the boss, daily and treasure dungeons from SQLite into memory, answers
 * queries about them, and sends ticket purchases to the server. The constructor ties request names
 * to methods; load then reads the tables, copies each dungeon's shared columns into its levels and
 * links the zone settings. Queries hand out pointers to the loaded rows, so these are valid only
 * until clear, which drops the selection first. A purchase reports its row through ticketHolder_
 * once the server has answered.
 */
#include "modes/dungeon/ModeDB.h"

#include "battle/stage/StageModeDB.h"
#include "data/DataHelper.h"
#include "engine/core/Random.h"
#include "modes/dungeon/ModeDataManager.h"
#include "net/V2SM.h"
#include "purchase/ads/AdController.h"
#include "ui/Request.h"

#include <set>

namespace DB {

using namespace engine;
using GameServer::V2Type;

namespace {

using Boss = ModeDB::Boss;
using Daily = ModeDB::Daily;
using Treasure = ModeDB::Treasure;
using Group = ModeDB::TreasureGroup;
using Upgrade = ModeDB::TreasureUpgrade;

// Each entry ties a column's name to the member that receives it. BestTime and setting are missing
// because they are not read from this table; loadBossLevels fills them in.
constexpr Column<Boss> kBossColumns[] = {
    {"Id", &Boss::Id},
    {"Zone", &Boss::Zone},
    {"DungeonType", &Boss::DungeonType},
    {"DungeonGroup", &Boss::DungeonGroup},
    {"DungeonGroupId", &Boss::DungeonGroupId},
    {"Rank", &Boss::Rank},
    {"ZoneSettingId", &Boss::ZoneSettingId},
    {"MobSettingId", &Boss::MobSettingId},
    {"ItemCategory", &Boss::ItemCategory},
    {"CostItemId", &Boss::CostItemId},
    {"Quantity", &Boss::Quantity},
    {"BattleTime", &Boss::BattleTime},
    {"WeakTime", &Boss::WeakTime},
    {"DropCode", &Boss::DropCode},
    {"Icon", &Boss::Icon},
    {"Anim", &Boss::Anim},
    {"AnimName", &Boss::AnimName},
    {"DetailsText", &Boss::DetailsText},
    {"CombatRate", &Boss::CombatRate},
    {"TextDifficulty", &Boss::TextDifficulty},
};

// Holds just what differs from level to level. The entry limit, the reset type and the name belong
// to the dungeon and come through kDailyInfoColumns.
constexpr Column<Daily> kDailyColumns[] = {
    {"Id", &Daily::Id},
    {"Zone", &Daily::Zone},
    {"DungeonId", &Daily::DungeonId},
    {"Rank", &Daily::Rank},
    {"ZoneSettingId", &Daily::ZoneSettingId},
    {"MobSettingId", &Daily::MobSettingId},
    {"BattleTime", &Daily::BattleTime},
    {"WeakTime", &Daily::WeakTime},
    {"DropCode", &Daily::DropCode},
    {"Icon", &Daily::Icon},
    {"CombatRate", &Daily::CombatRate},
    {"TextAmount1", &Daily::TextAmount1},
    {"TextRate1", &Daily::TextRate1},
    {"TextRate2", &Daily::TextRate2},
    {"TextRate3", &Daily::TextRate3},
    {"TextRate4", &Daily::TextRate4},
    {"TextRate5", &Daily::TextRate5},
    {"TextRate6", &Daily::TextRate6},
    {"TextRate7", &Daily::TextRate7},
    {"TextRate8", &Daily::TextRate8},
    {"TextDifficulty", &Daily::TextDifficulty},
    {"TextDungeonInfo1", &Daily::TextDungeonInfo1},
    {"TextDungeonInfo2", &Daily::TextDungeonInfo2},
};

// Here "Id" is the dungeon's id and so lands in DungeonId, the key of the join. "Icon" goes to
// InfoIcon, or it would overwrite the icon of the level.
constexpr Column<Daily> kDailyInfoColumns[] = {
    {"Id", &Daily::DungeonId},  {"EnterLimit", &Daily::EnterLimit}, {"ResetType", &Daily::ResetType}, {"DungeonName", &Daily::DungeonName},
    {"Icon", &Daily::InfoIcon},
};

// As with the daily levels, the columns that belong to the dungeon as a whole are read separately,
// through kTreasureInfoColumns.
constexpr Column<Treasure> kTreasureColumns[] = {
    {"Id", &Treasure::Id},
    {"DungeonId", &Treasure::DungeonId},
    {"Difficulty", &Treasure::Difficulty},
    {"TimeLimit", &Treasure::TimeLimit},
    {"MoveSpeed", &Treasure::MoveSpeed},
    {"RespawnPoint", &Treasure::RespawnPoint},
    {"RespawnTimeMin", &Treasure::RespawnTimeMin},
    {"RespawnTimeMax", &Treasure::RespawnTimeMax},
    {"RespawnTimeGap", &Treasure::RespawnTimeGap},
    {"RewardBuffId", &Treasure::RewardBuffId},
    {"ItemCategory", &Treasure::ItemCategory},
    {"RewardItemId", &Treasure::RewardItemId},
    {"QuantityLimit", &Treasure::QuantityLimit},
    {"QuantityOnce", &Treasure::QuantityOnce},
    {"Icon", &Treasure::Icon},
    {"MobSkin", &Treasure::MobSkin},
    {"Audio", &Treasure::Audio},
    {"ActionGuide", &Treasure::ActionGuide},
    {"DetailsText_01", &Treasure::DetailsText_01},
    {"DetailsText_02", &Treasure::DetailsText_02},
    {"DetailsText_03", &Treasure::DetailsText_03},
    {"TextDifficulty", &Treasure::TextDifficulty},
    {"LevelUpText1", &Treasure::LevelUpText1},
    {"LevelUpIcon1", &Treasure::LevelUpIcon1},
    {"UnlockText", &Treasure::UnlockText},
    {"ReqLevel", &Treasure::ReqLevel},
    {"QuantityOnceBuildUp", &Treasure::QuantityOnceBuildUp},
    {"QuantityLimitBuildUp", &Treasure::QuantityLimitBuildUp},
};

// "Id" fills DungeonId, which joinInfo compares with the same member of the levels.
constexpr Column<Treasure> kTreasureInfoColumns[] = {
    {"Id", &Treasure::DungeonId},
    {"DungeonType", &Treasure::DungeonType},
    {"EnterLimit", &Treasure::EnterLimit},
    {"DungeonName", &Treasure::DungeonName},
    {"DungeonIcon", &Treasure::DungeonIcon},
    {"Motion", &Treasure::Motion},
    {"Background", &Treasure::Background},
    {"BGM", &Treasure::BGM},
};

constexpr Column<Upgrade> kUpgradeColumns[] = {{"Id", &Upgrade::Id}, {"Level", &Upgrade::Level}, {"MaxExp", &Upgrade::MaxExp}};

constexpr Column<Group> kGroupColumns[] = {
    {"Id", &Group::Id},
    {"GroupId", &Group::GroupId},
    {"Dungeon1", &Group::Dungeon1},
    {"Dungeon2", &Group::Dungeon2},
    {"Dungeon3", &Group::Dungeon3},
    {"Dungeon4", &Group::Dungeon4},
};

/// Copies the columns of each dungeon's own row into all of its levels.
template <class Level>
void joinInfo(Rows<Level>& levels, const TSqliteConnection& connection, std::string_view sql, Columns<Level> columns)
{
    // Each info row is read into a temporary level that has only these columns filled in, and is
    // then compared with all levels. A dungeon with 10 levels gets its row copied 10 times; levels
    // without an info row keep their defaults.
    readRows<Level>(connection, sql, columns, [&](Level&& info) {
        for (Level& level : levels) {
            if (level.DungeonId != info.DungeonId) continue;
            // Copies only the listed members, since the rest of info is empty and would wipe out
            // the level's own data. The visit is needed because the members have different types.
            // DungeonId is copied as well, but is equal on both sides.
            for (const auto& column : columns) std::visit([&](auto member) { level.*member = info.*member; }, column.member);
        }
    });
}

// The setting is looked up once, while loading, so the level keeps whatever StageModeDB returns at
// that moment.
void linkSetting(Struct::Renew::DungeonFightData& level) { level.setting = table<StageModeDB>().getZoneSettingData(level.ZoneSettingId); }

template <class Level>
std::vector<Level*> firstOfEach(std::vector<Level*> levels, int Level::* key)
{
    // Keeps the first level for each key and the order of the rest: keys 1, 1, 2, 1, 3 leave the
    // first, third and fifth. The set is captured by reference, so copies of the predicate made by
    // the algorithm still share it.
    std::set<int> met;
    std::erase_if(levels, [&](const Level* level) { return !met.insert(level->*key).second; });
    return levels;
}

}  // namespace

ModeDB::ModeDB()
{
    // The trailing strings name the request parameters in the order of the method's arguments, so
    // they must be changed together. The group is called "GroupNo" here but "DungeonGroup" in the
    // list request below.
    add<Op::GetData>("RenewGetBossData", &ModeDB::getBossData, "DungeonType", "GroupNo", "Rank");
    add<Op::GetList>("RenewGetBossGroupList", &ModeDB::getBossGroupList, "DungeonType");
    add<Op::GetList>("RenewGetBossDataList", &ModeDB::getBossDataList, "DungeonType", "DungeonGroup");
    add<Op::GetData>("RenewGetDailyData", &ModeDB::getDailyData, "DungeonId", "Rank");
    add<Op::GetList>("RenewGetDailyDataList", &ModeDB::getDailyDataList, "DungeonId");
    add<Op::GetList>("GetDailyDataListByELType", &ModeDB::getDailyDataListByELType);
    add<Op::GetData>("RenewGetTreasureData", &ModeDB::getTreasureData, "DungeonId", "Difficulty");
    add<Op::GetData>("RenewGetTreasureLvData", &ModeDB::getTreasureLvData, "Level");
    add<Op::GetList>("RenewGetTreasureGroupList", &ModeDB::getTreasureGroupList);
    add<Op::GetList>("RenewGetTreasureDataList", &ModeDB::getTreasureDataList, "DungeonId");
    // The CallbackData requests report through a callback instead of a return value, because a
    // purchase is known only after the server's answer.
    add<Op::CallbackData>("RenewBuyTicketTreasure", &ModeDB::buyTreasureTicket);
    add<Op::CallbackData>("RenewBuyTicketTreasureAD", &ModeDB::buyTreasureTicketAD);
    add<Op::CallbackData>("RenewResetTreasureData", &ModeDB::resetTreasureDataThen);
    addSyncs();
}

void ModeDB::load(const TSqliteConnection& connection)
{
    loadBossLevels(connection);
    loadDailyLevels(connection);
    loadTreasureLevels(connection);
}

void ModeDB::loadBossLevels(const TSqliteConnection& connection)
{
    bosses_.load(connection, "SELECT * FROM tb_boss_battle_level_new_last", kBossColumns);
    for (Boss& level : bosses_) {
        linkSetting(level);
        // Starts as the full battle time. Until it is replaced by a better one, an instant clear
        // therefore stores the whole BattleTime as its play time.
        level.BestTime = float(level.BattleTime);
    }
}

void ModeDB::loadDailyLevels(const TSqliteConnection& connection)
{
    dailies_.load(connection, "SELECT * FROM tb_dungeon_daily_level_new_last", kDailyColumns);
    // Has to follow the load, since it writes into the rows that are already there.
    joinInfo(dailies_, connection, "SELECT * FROM tb_dungeon_daily_info", kDailyInfoColumns);
    for (Daily& level : dailies_) linkSetting(level);
}

void ModeDB::loadTreasureLevels(const TSqliteConnection& connection)
{
    treasures_.load(connection, "SELECT * FROM tb_dungeon_level", kTreasureColumns);
    // Adds the columns shared by all levels of a dungeon, such as its name, background and music,
    // to the rows just loaded.
    joinInfo(treasures_, connection, "SELECT * FROM tb_dungeon_info", kTreasureInfoColumns);
    upgrades_.load(connection, "SELECT * FROM tb_dungeon_upgrade", kUpgradeColumns);
    groups_.load(connection, "SELECT * FROM tb_dungeon_group", kGroupColumns);
    // Comes last, when the upgrades and groups have been read too. Each row starts at level 1.
    for (Treasure& row : treasures_) setTreasureLevel(row, 1);
}

void ModeDB::clear()
{
    ModeDataManager::getInstance()->clearSelection();  // it points at the rows
    // Points at a treasure row as well, so it must go before the rows do.
    ticketHolder_ = nullptr;
    bosses_.clear();
    dailies_.clear();
    treasures_.clear();
    groups_.clear();
    upgrades_.clear();
    extraCosts_.clear();
}

// --- Boss and relic dungeons

Boss* ModeDB::getBossData(int dungeonType, int group, int rank)
{
    // The three numbers are compared together as one key, in the same order as in the tuple below.
    const auto place = [](const Boss& level) { return std::tuple(level.DungeonType, level.DungeonGroup, level.Rank); };
    return bosses_.findBy(place, std::tuple(dungeonType, group, rank));
}

std::vector<Boss*> ModeDB::getBossGroupList(int dungeonType)
{
    // One level stands for its whole group, namely the first one loaded.
    return firstOfEach(bosses_.where([=](const Boss& level) { return level.DungeonType == dungeonType; }), &Boss::DungeonGroup);
}

std::vector<Boss*> ModeDB::getBossDataList(int dungeonType, int group)
{
    // Several levels can share a rank. Collecting them in an ordered map makes the result rise by
    // rank, whatever the order of the rows.
    std::map<int, std::vector<Boss*>> byRank;
    for (Boss& level : bosses_) {
        if (level.DungeonType == dungeonType && level.DungeonGroup == group) byRank[level.Rank].push_back(&level);
    }
    std::vector<Boss*> offered;
    // Draws one level for each rank. A rank has an entry only once a level was added, so the upper
    // bound is at least 0. With one level at rank 1 and three at rank 2, the result has two
    // levels, the second drawn from indexes 0 to 2. Each call draws anew, so a caller that needs
    // the same levels again must keep the list.
    for (const auto& [rank, levels] : byRank) offered.push_back(levels[std::size_t(sharedRandom().integer(0, int(levels.size()) - 1))]);
    return offered;
}

// --- Daily dungeons

Daily* ModeDB::getDailyData(int dungeonId, int rank)
{
    // Dungeon and rank form the key together, as ranks repeat from one dungeon to the next.
    return dailies_.findBy([](const Daily& level) { return std::pair(level.DungeonId, level.Rank); }, std::pair(dungeonId, rank));
}

std::vector<Daily*> ModeDB::getDailyDataList(int dungeonId)
{
    return dailies_.where([=](const Daily& level) { return level.DungeonId == dungeonId; });
}

// Returns one level for each dungeon, in the order of loading; its joined columns describe the
// dungeon itself.
std::vector<Daily*> ModeDB::getDailyDataListByELType() { return firstOfEach(dailies_.all(), &Daily::DungeonId); }

// --- Treasure dungeons

Treasure* ModeDB::getTreasureData(int dungeonId, int difficulty)
{
    return treasures_.findBy([](const Treasure& row) { return std::pair(row.DungeonId, row.Difficulty); },
                             std::pair(dungeonId, difficulty));
}

// Despite the name, the rows are told apart by DungeonId, and the table of groups isn't used.
std::vector<Treasure*> ModeDB::getTreasureGroupList() { return firstOfEach(treasures_.all(), &Treasure::DungeonId); }

std::vector<Treasure*> ModeDB::getTreasureDataList(int dungeonId)
{
    return treasures_.where([=](const Treasure& row) { return row.DungeonId == dungeonId; });
}

void ModeDB::resetTreasureData()
{
    // Clears both the slot and the selection mark of each row. The manager's pointers follow, so
    // that no choice outlives its mark.
    for (Treasure& row : treasures_) row.groupSlot = row.Selected = 0;
    ModeDataManager::getInstance()->setSelectedTreasureDungeon(nullptr);
    ModeDataManager::getInstance()->setSelectedTreasure(nullptr);
}

void ModeDB::resetTreasureDataThen(const RowCallback& done)
{
    // Nothing is sent here, so the callback runs before this method returns, and it gets null
    // because no single row is the result.
    resetTreasureData();
    done(nullptr);
}

void ModeDB::buyTreasureTicket(const ValueMap& parameters, Bought done)
{
    // Emptied before sending, so that an accepted answer that brings no row yields null and not
    // the row of an earlier purchase.
    ticketHolder_ = nullptr;
    // Success alone doesn't promise a row: the callback gets whatever ticketHolder_ holds when the
    // answer arrives, and null for a refusal.
    V2SM::getInstance()->send(V2Type::DungeonTreasureBuyExtra, parameters,
                              [this, done](int code) { done(code == 0 ? ticketHolder_ : nullptr); });
}

void ModeDB::buyTreasureTicketAD(const ValueMap& parameters, Bought done)
{
    // The same pointer serves both kinds of purchase, so it is emptied here too.
    ticketHolder_ = nullptr;
    V2SM::getInstance()->send(V2Type::DungeonTreasureBuyExtraAD, parameters, [this, done](int code) {
        // The view is noted only when the server has accepted it. After a refusal, the caller
        // hears null only once the list of ads has been answered, whatever the code of that
        // answer.
        if (code == 0) {
            AdController::getInstance()->noteView(AdType::TreasureTicket);
            return done(ticketHolder_);
        }
        // Makes the ad's button show the server's count and cool-down again.
        ui::request(nullptr, V2Type::UserAdvertiseList, {}, [done](int) { done(nullptr); });
    });
}

}  // namespace DB
