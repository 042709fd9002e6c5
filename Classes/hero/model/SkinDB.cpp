/*
 * Keeps the skins of the heroes and records in Quantity whether the player owns them. Ownership
 * arrives by two paths, addItemSkin() for newly gained copies and syncSkin() for the server's
 * records, and both end in own(), which also switches on the skin's stats. Surplus copies never
 * raise Quantity but turn into a refund.
 */
#include "hero/model/SkinDB.h"

#include "hero/model/HeroEvents.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIMenuNoticeController.h"
#include "stats/StatManager.h"

namespace DB {

using Struct::ItemSkinData;

namespace {

constexpr Column<ItemSkinData> kColumns[] = {
    {"Id", &ItemSkinData::Id},
    {"Grade", &ItemSkinData::Grade},
    {"HeroId", &ItemSkinData::HeroId},
    {"SkinNum", &ItemSkinData::SkinNum},
    {"RefundCategory", &ItemSkinData::RefundCategory},
    {"RefundItemId", &ItemSkinData::RefundItemId},
    {"RefundQuantity", &ItemSkinData::RefundQuantity},
    {"ReqGrade", &ItemSkinData::ReqGrade},
    {"ELType", &ItemSkinData::ELType},
    {"OwnedStatId", &ItemSkinData::OwnedStatId},
    {"SkinName", &ItemSkinData::SkinName},
    {"Skin", &ItemSkinData::Skin},
    {"Icon", &ItemSkinData::Icon},
    {"InboxIcon", &ItemSkinData::InboxIcon},
    {"DetailsText", &ItemSkinData::DetailsText},
};

// Sets the quantity instead of adding to it, so a skin that is synced repeatedly stays at 1.
void own(ItemSkinData& skin)
{
    skin.Quantity = 1;
    StatManager::getInstance()->enabledStatContainer(STAT::Category::Owned, skin.Id, true);
}

}  // namespace

SkinDB::SkinDB()
{
    add<Op::GetList>("DB::Query::ItemSkin::AllList", &SkinDB::all);
    add<Op::GetList>("ItemSkinList", &SkinDB::getHeroSkinList, "HeroId");
    add<Op::GetData>("GetSkinData", &SkinDB::find, "Id");
    add<Op::GetData>("GetHeroSkinData", &SkinDB::getHeroSkinData, "HeroId", "ItemSkinId");
    add<Op::GetData>("GetSkinByNum", &SkinDB::getSkinByNum, "HeroId", "SkinNum");
    add<Op::GetData>("GetDefaultSkinData", &SkinDB::getDefaultSkinData, "HeroId");
    add<Op::SetMap>("AddItemSkin", &SkinDB::addItemSkin, "Id", "Quantity");
    add<Op::GetCnt>("GetHeroMaxSkinCount", &SkinDB::getHeroMaxSkinCount, "HeroId");
    add<Op::GetCnt>("GetHeroActiveSkinCount", &SkinDB::getHeroActiveSkinCount, "HeroId");
    addSyncEach("SyncSkinList", &SkinDB::syncSkin);
}

void SkinDB::load(const TSqliteConnection& connection)
{
    // Skins whose hero is missing from tb_hero, or has Hero at 0 or below there, are left out, so
    // find() gives null for them.
    skins_.load(connection, "SELECT * FROM tb_item_skin where HeroId in (select Id from tb_hero where Hero>0)", kColumns);
    // Registers each loaded skin, owned or not, by the address of its row; own() enables the Owned
    // category later, by id.
    for (const SkinData& skin : skins_) StatManager::getInstance()->addStatContainer(STAT::Group::Item, STAT::Category::Skin, &skin);
}

void SkinDB::clear() { skins_.clear(); }

ItemSkinData* SkinDB::getHeroSkinData(int heroId, int skinId) const
{
    SkinData* skin = find(skinId);
    // A skin that exists but belongs to another hero also gives null.
    return skin && skin->HeroId == heroId ? skin : nullptr;
}

ItemSkinData* SkinDB::getSkinByNum(int heroId, int number)
{
    // Numbers repeat from hero to hero, so both parts must match: (7, 0) is the default skin of
    // hero 7.
    return skins_.findBy([](const SkinData& skin) { return std::pair(skin.HeroId, skin.SkinNum); }, std::pair(heroId, number));
}

std::vector<ItemSkinData*> SkinDB::getHeroSkinList(int heroId)
{
    return sortedBy(skins_.where([heroId](const SkinData& skin) { return skin.HeroId == heroId; }), &SkinData::Id);
}

int SkinDB::getHeroMaxSkinCount(int heroId) { return int(heroId == 0 ? skins_.size() : getHeroSkinList(heroId).size()); }

int SkinDB::getHeroActiveSkinCount(int heroId)
{
    return int(std::ranges::count_if(heroId == 0 ? all() : getHeroSkinList(heroId), &SkinData::isOwned));
}

void SkinDB::addItemSkin(int id, int copies)
{
    SkinData* skin = find(id);
    // Guards the subtraction below: with at least one copy, the remainder cannot fall under 0.
    if (!skin || copies < 1) return;
    if (!skin->isOwned()) {
        // The first copy is the one kept. With a RefundQuantity of 10, three copies of a new skin
        // refund 20, but 30 if it was already owned; a single new copy refunds nothing.
        --copies;
        own(*skin);
        const SkinData* first = getDefaultSkinData(skin->HeroId);
        // A default skin raises no notice, and neither does a skin whose hero has no default one
        // in the table.
        if (first && first != skin) UIMenuNoticeController::getInstance()->setNotice(HeroNotice::newSkin(skin->HeroId), true);
    }
    // The copies are converted first, so the product is not computed in int.
    const FloatsInteger refund = FloatsInteger(copies) * skin->RefundQuantity;
    if (!refund.isZero()) UserResourceManager::getInstance()->addUserRes(skin->RefundItemId, skin->RefundCategory, refund);
}

void SkinDB::syncSkin(const engine::json::Value& record)
{
    // Unlike addItemSkin(), this neither refunds nor sets a notice, since the record just states
    // what is owned.
    if (SkinData* skin = find(engine::json::getInt(record, "ItemSkinId"))) own(*skin);
}

}  // namespace DB
