#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "foundation/Singleton.h"
#include "items/data/ItemData.h"

#include <map>
#include <string_view>

class PopupRewardItem;
class RewardList;
class StatClass;

namespace DB {
class UnitData;
}
namespace DB::Struct {
struct ItemSkinData;
}
namespace DB::Struct::Hero {
struct UserData;
}
namespace DB::Struct::RenewItemPassive {
struct InfoData;
struct TypeData;
}  // namespace DB::Struct::RenewItemPassive
namespace DB::Struct::Craft {
struct CostData;
struct TicketData;
struct UserData;
}  // namespace DB::Struct::Craft

/// The questions that the tables of several kinds of items can answer.
enum class QueryType : std::int16_t { ItemData, BasicData, ItemList, ItemBuildUp, ItemUpgrade };

/// Everything that the game does with items, whatever their kind. The records belong to their tables; what doesn't exist is null.
class KorvoItemController : public Singleton<KorvoItemController> {
public:
    using Item = DB::Struct::Item::UserData;
    using Items = std::vector<Item*>;
    using Skin = DB::Struct::ItemSkinData;
    using Passive = DB::Struct::RenewItemPassive::InfoData;
    using ItemDone = engine::Callback<void(Item*)>;     ///< null if it wasn't done
    using CodeDone = engine::Callback<void(int code)>;  ///< 0 if it was done

    // Equipment and artifacts.
    Item* getUserData(ItemType type, int id) const;
    const DB::Struct::Item::BasicData* getBasicData(ItemType type, int id) const;
    Items getItemList(ItemType type, int equipmentType = 0) const;  ///< all artifacts, owned or not
    Items getItemListByOwned(ItemType type) const;
    int getMaximumOwned(ItemType type, const engine::ValueMap& parameters = {}) const;
    int getUserOwned(ItemType type, const engine::ValueMap& parameters = {}) const;
    int getItemPreMaximum(ItemType type, const Item* item) const;            ///< the top level of the grade below
    void itemBuildup(ItemType type, int id, int materialId, ItemDone done);  ///< an artifact takes no material
    void itemGradeup(ItemType type, int id, ItemDone done);

    // Equipment.
    int getItemTotalQnty() const;
    bool checkInventoryMax() const { return getItemTotalQnty() >= kEquipmentLimit; }
    void itemEquip(bool equip, int recordId, int heroId, ItemDone done);  ///< called by the hero, who then changes the piece
    void itemEquipAll(std::map<int, int> heroByRecordId, CodeDone done);  ///< likewise; hero 0 means taking a piece off
    void itemExtract(int recordId, CodeDone done);
    void itemExtractAll(std::vector<int> recordIds, CodeDone done);
    void itemAutoBuildup(int equipmentType, CodeDone done);

    // Choosing equipment (EquipmentChoice.cpp).
    Item* getBuildupConsumeItemData(const Item* item) const;  ///< the oldest unused copy that nobody wears
    Items getBuildupConsumeItemList(const Item* item) const;  ///< all other copies
    bool isBuildUpCheck(const Item* item) const;
    bool isUpgradeCheck(const Item* item) const;
    Items getEquipmentListByType(int equipmentType, int heroClass) const;  ///< the best first; 0 means any
    Item* findItemDataByGrade(const Item* item, int grade) const;
    Item* findAutoEquipItem(int equipmentType, const DB::Struct::Hero::UserData* hero, Item* current) const;
    /// For each type with a free piece that fits the hero: that piece, or the worn one if it is as good.
    Items findAutoEquipItems(const DB::Struct::Hero::UserData* hero, const std::map<int, Item*>& wornByType) const;
    FloatsInteger getItemBattlePower(int recordId) const;
    static void setItemStatBP(const StatClass* stat, FloatsInteger& total);

    // Artifacts.
    int getUserArtifactCount() const;  ///< the number of slots
    void setUserArtifactCount(int slots);
    Item* getUserDataByListNo(int listNo) const;
    const DB::Struct::Item::ArtifactListCostData* getBuyData(int listNo) const;
    const DB::Struct::Item::ArtifactCostData* getCreateData() const;
    void itemBuy(int listNo, ItemDone done);
    void itemCreate(ItemDone done);
    void itemChange(int recordId, ItemDone done);

    // Skins.
    void changeHeroSkin(int heroId, int skinId);
    Skin* getEquipSkinData(int heroId) const;
    Skin* getDefaultSkinData(int heroId);  ///< and puts it on the hero
    Skin* getSkinData(int heroId, int skinId) const;
    Skin* getSkinDataBySkinID(int skinId) const;
    int getHeroMaxSkinCount(int heroId) const;
    int getHeroActiveSkinCount(int heroId) const;

    // Party passives.
    DB::Struct::RenewItemPassive::TypeData* getItemPassiveTypeData(int passiveType) const;
    Passive* getItemPassiveData(int id) const;
    Passive* getInitItemPassiveDataBySortlineX(int passiveType, int sortLineX, int sortLineLevel) const;
    std::vector<Passive*> getItemPassiveListByType(int passiveType) const;
    void buildupItemPassive(int id, engine::Callback<void(Passive*)> done);

    // Crafting.
    DB::Struct::Craft::UserData* getUserCraftData(int craftType) const;
    DB::Struct::Craft::TicketData* getCraftTicketData(int craftType) const;
    std::vector<DB::Struct::Craft::CostData*> getSelectedCraftCostList(int craftType, int itemId) const;
    void craftCreate(int craftType, int buyCount, int itemId, engine::Callback<void(DB::Struct::Craft::UserData*)> done);
    std::vector<const DB::Struct::Item::BasicData*> getListCraftCreateItems() const;

    // Shared by the equipment table, its requests and the screens (EquipmentCommands.cpp).
    enum class AutoBuildupKind { Targets = 1, Materials = 2 };
    using ItemsByKind = std::map<int, Items>;
    const ItemsByKind& getAutoBuildupMap(AutoBuildupKind kind) const { return kind == AutoBuildupKind::Targets ? targets_ : materials_; }
    void addAutoBuildupMap(AutoBuildupKind kind, Item* item);
    void clearAutoBuildupMap(AutoBuildupKind kind) { autoBuildupMap(kind).clear(); }
    void dropFromAutoBuildupMaps(const Item* item);
    const std::map<int, int>& getEquipmentChangeMap() const { return changes_; }
    const std::vector<int>& getEquipmentExtractAllList() const { return extracted_; }
    void send12001(CodeDone done);
    void send12002(CodeDone done);
    PopupRewardItem* handle12002(RewardList rewards);            ///< shows what an extraction has yielded
    int getSelectedClassType() const { return selectedClass_; }  ///< the extraction popup's tab
    void setSelectedClassType(int heroClass) { selectedClass_ = heroClass; }

    static DB::UnitData* getUnitData(ItemType type);
    static std::string_view getQuery(ItemType type, QueryType query);  ///< the table's operation; empty if it has none

    void dailyReset() { *this = {}; }

private:
    ItemsByKind& autoBuildupMap(AutoBuildupKind kind) { return kind == AutoBuildupKind::Targets ? targets_ : materials_; }

    std::vector<int> extracted_;
    std::map<int, int> changes_;
    ItemsByKind targets_;
    ItemsByKind materials_;
    int selectedClass_ = 1;
};
