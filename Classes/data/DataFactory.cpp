/*
 * Maps each table type to the function that builds its class, in one constant array that serves
 * two purposes. create() searches it by type and returns a new object that the caller owns;
 * getLoadOrder() copies its types from top to bottom. Because both read the same array, a type
 * that loads can also be created. A new table needs one entry, below the tables that it reads
 * while loading. A type must not appear twice: create() would use the first entry, but the load
 * order would name the type twice.
 */
#include "data/DataFactory.h"

#include "account/UserServiceDB.h"
#include "account/announcements/BannerDB.h"
#include "app/SoundDB.h"
#include "artifact/ArtifactDB.h"
#include "battle/characters/EffectDB.h"
#include "battle/characters/RenewMobDB.h"
#include "battle/hud/TalkBoxDB.h"
#include "battle/stage/DropInfoDB.h"
#include "battle/stage/StageModeDB.h"
#include "data/GameContentDB.h"
#include "events/missions/MissionDB.h"
#include "events/missions/QuestDB.h"
#include "events/rewards/GiftTables.h"
#include "events/rewards/RankingDB.h"
#include "hero/model/HeroDB.h"
#include "hero/model/SkillDB.h"
#include "hero/model/SkinDB.h"
#include "items/data/EquipmentDB.h"
#include "items/data/GoodsDB.h"
#include "items/data/ItemResourceDB.h"
#include "items/data/StonesDB.h"
#include "league/core/PvPDB.h"
#include "modes/dungeon/ModeDB.h"
#include "modes/tower/TowerDB.h"
#include "modes/tower/WorldBossDB.h"
#include "party/FormationStatDB.h"
#include "party/PartyPassiveDB.h"
#include "purchase/VIPDB.h"
#include "purchase/ads/AdvertiseDB.h"
#include "shop/data/ConvenientDB.h"
#include "shop/data/ShopDB.h"
#include "smith/craft/CraftDB.h"
#include "stats/CollectStatDB.h"
#include "stats/OwnedStatDB.h"
#include "stats/StatDB.h"
#include "tutorial/story/CartoonDB.h"
#include "wagon/WagonDB.h"
#include "wagon/buffs/FunctionBuffDB.h"

namespace DB {

namespace {

// Gives each table class a creator with the same signature, so that a plain function pointer can
// stand for it in the constant array. The unique_ptr to the table converts to one to UnitData on
// return.
template <class Table>
std::unique_ptr<UnitData> make()
{
    return std::make_unique<Table>();
}

struct Entry {
    UnitData::Type type;
    // A pointer to a function, not an object: no table is built until create() calls it.
    std::unique_ptr<UnitData> (*create)();
};

// In load order: while it loads, a table may read those above it.
// clang-format off
constexpr Entry kTables[] = {
    {UnitData::Stones, make<StonesDB>},
    {UnitData::UserService, make<UserServiceDB>},
    {UnitData::Stat, make<StatDB>},
    {UnitData::OwnedStat, make<OwnedStatDB>},
    {UnitData::Artifact, make<ArtifactDB>},
    {UnitData::Equipment, make<EquipmentDB>},
    {UnitData::PartyPassive, make<PartyPassiveDB>},
    {UnitData::Skin, make<SkinDB>},
    {UnitData::FormationStat, make<FormationStatDB>},
    {UnitData::Hero, make<HeroDB>},
    {UnitData::Goods, make<GoodsDB>},
    {UnitData::Skill, make<SkillDB>},
    {UnitData::Quest, make<QuestDB>},
    {UnitData::Mission, make<MissionDB>},
    {UnitData::Cartoon, make<CartoonDB>},
    {UnitData::DailyGift, make<RenewDailyGiftDB>},
    {UnitData::EventDailyGift, make<EventDailyGiftDB>},
    {UnitData::FunctionBuff, make<FunctionBuffDB>},
    {UnitData::CollectStat, make<CollectStatDB>},
    {UnitData::Shop, make<ShopDB>},
    {UnitData::Effect, make<EffectDB>},
    {UnitData::Advertise, make<AdvertiseDB>},
    {UnitData::GameContent, make<GameContentDB>},
    {UnitData::Ranking, make<RankingDB>},
    {UnitData::Sound, make<SoundDB>},
    {UnitData::Wagon, make<WagonDB>},
    {UnitData::DropInfo, make<DropInfoDB>},
    {UnitData::Craft, make<CraftDB>},
    {UnitData::PvP, make<PvPDB>},
    {UnitData::StageMode, make<StageModeDB>},
    {UnitData::Mode, make<ModeDB>},
    {UnitData::RenewMob, make<RenewMobDB>},
    {UnitData::Convenience, make<ConvenientDB>},
    {UnitData::Banner, make<BannerDB>},
    {UnitData::Tower, make<TowerDB>},
    {UnitData::VIP, make<VIPDB>},
    {UnitData::TalkBox, make<TalkBoxDB>},
    {UnitData::WorldBoss, make<WorldBossDB>},
    {UnitData::ItemResource, make<ItemResourceDB>},
};
// clang-format on

}  // namespace

std::unique_ptr<UnitData> DataFactory::create(UnitData::Type type)
{
    // The projection compares only the type of an entry: for UnitData::Sound the search stops at
    // the Sound entry, whose function builds a SoundDB.
    const auto* entry = std::ranges::find(kTables, type, &Entry::type);
    return entry == std::end(kTables) ? nullptr : entry->create();
}

std::vector<UnitData::Type> DataFactory::getLoadOrder()
{
    std::vector<UnitData::Type> types;
    // Array order is load order, so the first type is Stones and the last is ItemResource.
    for (const Entry& entry : kTables) types.push_back(entry.type);
    return types;
}

}  // namespace DB
