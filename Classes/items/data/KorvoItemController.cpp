/*
 * Gives the game one entrance to the tables of equipment, artifacts, skins, party passives and
 * crafting. The methods shared by several kinds choose the table by item type, and the others
 * forward to one fixed table. Records stay in those tables; the controller itself keeps only
 * working state, such as the lists for equipping and extracting in bulk. These lists have to be
 * stored before the equipment table is called, because that call passes on nothing but the
 * callback.
 */
#include "items/data/KorvoItemController.h"

#include "app/Reset.h"
#include "artifact/ArtifactDB.h"
#include "battle/characters/CharObject.h"
#include "data/DataHelper.h"
#include "data/FindData.h"
#include "engine/scene/Events.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/HeroDB.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/SkinDB.h"
#include "items/data/EquipmentDB.h"
#include "party/PartyPassiveDB.h"
#include "smith/craft/CraftDB.h"

using DB::UnitData;
using engine::Callback;
using engine::ValueMap;
using namespace DB::Struct;
using Self = KorvoItemController;

namespace {

// The reset assigns a fresh object to the singleton, so the stored lists become empty and the
// selected class goes back to 1.
const ResetAtRestart reset(Reset::Managers, [] { KorvoItemController::getInstance()->dailyReset(); });

// Stands for an item type without a table here. getUnitData() and the counting methods pass it on
// unchecked, so the code behind them gets to see -1.
constexpr auto kNoTable = UnitData::Type(-1);

UnitData::Type tableOf(ItemType type)
{
    switch (type) {
        case ItemType::Artifact:
            return UnitData::Artifact;
        case ItemType::Equipment:
            return UnitData::Equipment;
        case ItemType::Skin:
            return UnitData::Skin;
        case ItemType::PartyPassive:
            return UnitData::PartyPassive;
    }
    return kNoTable;
}

DB::EquipmentDB& equipment() { return DB::table<DB::EquipmentDB>(); }
DB::ArtifactDB& artifacts() { return DB::table<DB::ArtifactDB>(); }
DB::SkinDB& skins() { return DB::table<DB::SkinDB>(); }
DB::PartyPassiveDB& passives() { return DB::table<DB::PartyPassiveDB>(); }
DB::CraftDB& crafts() { return DB::table<DB::CraftDB>(); }

}  // namespace

UnitData* Self::getUnitData(ItemType type) { return DB::DataHelper::getInstance()->getUnitData(tableOf(type)); }

// The query's number is the index into both arrays, so their order has to follow QueryType:
// ItemUpgrade is 4, which gives "ItemUpgrade" for equipment and an empty text for skins. The
// returned views point to string literals and stay valid after the arrays are gone.
std::string_view Self::getQuery(ItemType type, QueryType query)
{
    constexpr std::string_view kOfItems[] = {"ItemData", "BasicData", "ItemList", "ItemBuildUp", "ItemUpgrade"};
    // Skins use one operation for both kinds of data, and have none for building up and upgrading.
    constexpr std::string_view kOfSkins[] = {"GetSkinData", "GetSkinData", "ItemSkinList", "", ""};
    // A negative query turns into a huge unsigned number, so the single comparison below rejects
    // both ends of the range.
    const auto place = std::size_t(query);
    if (place >= std::size(kOfItems)) return {};
    if (type == ItemType::Skin) return kOfSkins[place];
    return type == ItemType::Artifact || type == ItemType::Equipment ? kOfItems[place] : "";
}

// ---- Equipment and artifacts

Self::Item* Self::getUserData(ItemType type, int id) const
{
    if (type == ItemType::Equipment) return equipment().getUserItemData(id);
    return type == ItemType::Artifact ? artifacts().find(id) : nullptr;
}

const DB::Struct::Item::BasicData* Self::getBasicData(ItemType type, int id) const
{
    if (type == ItemType::Equipment) return equipment().findKind(id);
    return type == ItemType::Artifact ? artifacts().findBasic(id) : nullptr;
}

Self::Items Self::getItemList(ItemType type, int equipmentType) const
{
    // The equipment type narrows the list for equipment only; for artifacts it is ignored.
    if (type == ItemType::Equipment) return equipment().ofType(equipmentType);
    return type == ItemType::Artifact ? artifacts().getItemList() : Items();
}

Self::Items Self::getItemListByOwned(ItemType type) const
{
    if (type == ItemType::Equipment) return equipment().all();
    return type == ItemType::Artifact ? artifacts().owned() : Items();
}

int Self::getMaximumOwned(ItemType type, const ValueMap& parameters) const
{
    // The table is asked by the operation's name, and the parameters go along unchanged.
    return FindData::getCnt(tableOf(type), "GetMaximumOwned", parameters);
}

int Self::getUserOwned(ItemType type, const ValueMap& parameters) const
{
    return FindData::getCnt(tableOf(type), "GetUserOwned", parameters);
}

int Self::getItemPreMaximum(ItemType type, const Item* item) const
{
    // Asks with the grade reduced by one: for an item of grade 4, the query gets 3. The item is
    // read without a check, so it must not be null.
    return FindData::getCnt(tableOf(type), "GetPrevMaximum", ValueMap{{"Grade", item->Grade - 1}});
}

void Self::itemBuildup(ItemType type, int id, int materialId, ItemDone done)
{
    // For artifacts the material is dropped. For a type that can't be built up, the callback gets
    // null at once, before this method returns, so callers have to be ready for an immediate
    // answer.
    if (type == ItemType::Equipment) return equipment().itemBuildUp(id, materialId, std::move(done));
    type == ItemType::Artifact ? artifacts().itemBuildUp(id, std::move(done)) : done(nullptr);
}

void Self::itemGradeup(ItemType type, int id, ItemDone done)
{
    if (type == ItemType::Equipment) return equipment().itemUpgrade(id, std::move(done));
    // As in itemBuildup(), an unsupported type is answered immediately with null.
    type == ItemType::Artifact ? artifacts().itemUpgrade(id, std::move(done)) : done(nullptr);
}

// ---- Equipment

int Self::getItemTotalQnty() const { return equipment().count(); }

void Self::itemEquip(bool equip, int recordId, int heroId, ItemDone done)
{
    // The hero matters only for putting a piece on; taking it off needs just the record.
    equip ? equipment().itemEquip(recordId, heroId, done) : equipment().itemUnEquip(recordId, done);
}

void Self::itemEquipAll(std::map<int, int> heroByRecordId, CodeDone done)
{
    // The table gets only the callback, so the map has to be in place first for readers of
    // getEquipmentChangeMap(). With {7: 12, 8: 0}, record 7 goes to hero 12 and record 8 is taken
    // off. The map isn't cleared afterwards: it stays until the next call or reset, and a second
    // call replaces it.
    changes_ = std::move(heroByRecordId);
    equipment().itemEquipAll(done);
}

void Self::itemExtract(int recordId, CodeDone done) { equipment().itemExtract(recordId, done); }

void Self::itemExtractAll(std::vector<int> recordIds, CodeDone done)
{
    // Handed over in the same way, through getEquipmentExtractAllList(), and likewise kept after
    // the callback.
    extracted_ = std::move(recordIds);
    equipment().itemExtractAll(done);
}

void Self::itemAutoBuildup(int equipmentType, CodeDone done) { equipment().itemAutoBuildup(equipmentType, done); }

// ---- Artifacts

int Self::getUserArtifactCount() const { return artifacts().getUserArtifactCount(); }
void Self::setUserArtifactCount(int slots) { artifacts().setUserArtifactCount(slots); }
Self::Item* Self::getUserDataByListNo(int listNo) const { return artifacts().findByListNo(listNo); }
const DB::Struct::Item::ArtifactListCostData* Self::getBuyData(int listNo) const { return artifacts().getBuyData(listNo); }
const DB::Struct::Item::ArtifactCostData* Self::getCreateData() const { return artifacts().getCreateData(); }
void Self::itemBuy(int listNo, ItemDone done) { artifacts().itemBuy(listNo, std::move(done)); }
void Self::itemCreate(ItemDone done) { artifacts().itemCreate(std::move(done)); }
void Self::itemChange(int recordId, ItemDone done) { artifacts().itemChange(recordId, std::move(done)); }

// ---- Skins

void Self::changeHeroSkin(int heroId, int skinId)
{
    // The callback keeps a pointer to this controller. dailyReset() doesn't invalidate it, because
    // it assigns to the same object instead of creating another.
    DB::table<DB::HeroDB>().changeHeroSkin(heroId, skinId, [this](Hero::UserData* hero) {
        // Without a hero the change has failed: the figure stays as it is and no event is sent.
        if (!hero) return;
        auto* figure = KorvoObjectController::getInstance()->findCharID(IdentityType::Hero, hero->HeroId);
        // Takes the ids from the hero in the answer, not from the arguments, so the figure shows
        // the skin that the hero's record names.
        const Skin* skin = getSkinData(hero->HeroId, hero->ItemSkinId);
        if (figure && skin) figure->setSkin(skin->Skin);
        // Sent even if there is no figure to change, because the hero's data has changed all the
        // same.
        engine::Events::send(HeroEvent::SkinChanged);
    });
}

Self::Skin* Self::getDefaultSkinData(int heroId)
{
    // This is more than a lookup: it also starts a change of skin. The skin is returned without
    // waiting for that change's callback, so the caller can't rely on the hero wearing it yet. If
    // the hero has no default skin, nothing is changed and the result is null.
    Skin* skin = skins().getDefaultSkinData(heroId);
    if (skin) changeHeroSkin(heroId, skin->Id);
    return skin;
}

// The worn skin is known to the hero table, while the other skin lookups go to the skin table.
Self::Skin* Self::getEquipSkinData(int heroId) const { return DB::table<DB::HeroDB>().getHeroSkinData(heroId); }
Self::Skin* Self::getSkinData(int heroId, int skinId) const { return skins().getHeroSkinData(heroId, skinId); }
Self::Skin* Self::getSkinDataBySkinID(int skinId) const { return skins().find(skinId); }
int Self::getHeroMaxSkinCount(int heroId) const { return skins().getHeroMaxSkinCount(heroId); }
int Self::getHeroActiveSkinCount(int heroId) const { return skins().getHeroActiveSkinCount(heroId); }

// ---- Party passives

RenewItemPassive::TypeData* Self::getItemPassiveTypeData(int passiveType) const { return passives().findKind(passiveType); }
Self::Passive* Self::getItemPassiveData(int id) const { return passives().find(id); }

Self::Passive* Self::getInitItemPassiveDataBySortlineX(int passiveType, int sortLineX, int sortLineLevel) const
{
    return passives().findAt(passiveType, sortLineX, sortLineLevel);
}

std::vector<Self::Passive*> Self::getItemPassiveListByType(int passiveType) const { return passives().listByType(passiveType); }
void Self::buildupItemPassive(int id, Callback<void(Passive*)> done) { passives().callbackPassiveBuildup(id, std::move(done)); }

// ---- Crafting

Craft::UserData* Self::getUserCraftData(int craftType) const { return crafts().find(craftType); }
Craft::TicketData* Self::getCraftTicketData(int craftType) const { return crafts().getTicketData(craftType); }

std::vector<Craft::CostData*> Self::getSelectedCraftCostList(int craftType, int itemId) const
{
    return crafts().getSelectedCostList(craftType, itemId);
}

void Self::craftCreate(int craftType, int buyCount, int itemId, Callback<void(Craft::UserData*)> done)
{
    // The table expects the item before the count, the reverse of this method's order. All three
    // are plain ints, so the compiler wouldn't notice a mix-up: craftCreate(1, 10, 500) has to
    // arrive as 1, 500, 10.
    crafts().craftCreate(craftType, itemId, buyCount, std::move(done));
}

std::vector<const DB::Struct::Item::BasicData*> Self::getListCraftCreateItems() const { return crafts().getCreateItemList(); }
