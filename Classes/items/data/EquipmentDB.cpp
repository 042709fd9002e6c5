/*
 * Loads the equipment catalogue from SQLite, keeps the player's pieces by record id and offers
 * both as operations by name. A piece enters through itemAdd or syncItemList; setKind and
 * setBuildUp then derive its limits and prices from the catalogue, and startStats registers its
 * stats. It leaves through remove, which detaches it from its hero, the facade's maps and the
 * stats before erasing it. Pieces point at catalogue rows, so the catalogue has to be loaded
 * before the first piece and has to outlive the last one.
 */
#include "items/data/EquipmentDB.h"

#include "app/power_save/EcoModeController.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/KorvoItemController.h"
#include "items/data/OwedRewards.h"
#include "items/data/UserResourceManager.h"
#include "stats/StatManager.h"

#include <set>

namespace DB {

using namespace Struct::Item;
namespace json = engine::json;

namespace {

constexpr auto kStats = STAT::Category::Equipment;

// ItemCategory, StatGroupGrouping and GradeMaximum have no column here because load works them out
// afterwards. BuildUp has none either and keeps its default of 1, the level at which itemAdd
// creates a piece.
constexpr Column<BasicData> kKindColumns[] = {
    {"Id", &BasicData::Id},
    {"EquipmentType", &BasicData::EquipmentType},
    {"ReqClass", &BasicData::ReqClass},
    {"BasicGrade", &BasicData::BasicGrade},
    {"SortNum", &BasicData::SortNum},
    {"OwnedStatId", &BasicData::OwnedStatId},
    {"NextEquipmentId", &BasicData::NextEquipmentId},
    {"Name", &BasicData::Name},
    {"Icon", &BasicData::Icon},
    {"InboxIcon", &BasicData::InboxIcon},
    {"DetailsText", &BasicData::DetailsText},
    {"CombatRate", &BasicData::CombatRate},
};

constexpr Column<BuildData> kBuildColumns[] = {
    {"Id", &BuildData::Id},
    {"EquipmentType", &BuildData::EquipmentType},
    {"Grade", &BuildData::Grade},
    {"BuildUp", &BuildData::BuildUp},
    {"Maximum", &BuildData::Maximum},
    {"ItemCategory", &BuildData::ItemCategory},
    {"CostItemId", &BuildData::CostItemId},
    {"Quantity", &BuildData::Quantity},
};

constexpr Column<UpgradeData> kUpgradeColumns[] = {
    {"Id", &UpgradeData::Id},
    {"Grade", &UpgradeData::Grade},
    {"ReqBuildUp", &UpgradeData::ReqBuildUp},
    {"ItemCategory", &UpgradeData::ItemCategory},
    {"CostItemId", &UpgradeData::CostItemId},
    {"Quantity", &UpgradeData::Quantity},
};

constexpr Column<ExtractData> kExtractColumns[] = {
    {"Id", &ExtractData::Id},
    {"Grade", &ExtractData::Grade},
    {"EquipmentType", &ExtractData::EquipmentType},
    {"ItemCategory", &ExtractData::ItemCategory},
    {"ItemId", &ExtractData::ItemId},
    {"Quantity", &ExtractData::Quantity},
};

constexpr Column<StatGroupingData> kGroupingColumns[] = {
    {"EquipmentId", &StatGroupingData::EquipmentId},
    {"Grade", &StatGroupingData::Grade},
    {"StatGroupGrouping", &StatGroupingData::StatGroupGrouping},
};

void startStats(UserData& piece)
{
    auto* stats = StatManager::getInstance();
    stats->addStatContainer(STAT::Group::Item, kStats, &piece);
    stats->enabledStatContainer(kStats, piece.Id, true);
    stats->reload(kStats, piece.Id);
}

void takeOff(UserData& piece)
{
    // Needs the old LinkHeroId, so it has to run before the piece is overwritten or erased. The
    // final true takes the piece off; syncItemList passes false to put one on.
    if (piece.isWorn()) KorvoHeroClassManager::getInstance()->itemSyncEquip(piece.LinkHeroId, &piece, true);
}

/// 0 for nobody, and for a hero who isn't in the table any more.
int wearerOf(const json::Value& record)
{
    const int heroId = json::getInt(record, "LinkHeroId");
    return KorvoHeroClassManager::getInstance()->getHeroClass(heroId) ? heroId : 0;
}

EquipmentDB::CodeDone withCodeAddress(RowCallback done)
{
    // The pointer refers to the lambda's own parameter and is valid only during the call, so a
    // receiver that needs the code later must copy it.
    return [done](int code) { done(code == 0 ? nullptr : &code); };
}

}  // namespace

EquipmentDB::EquipmentDB()
{
    // The strings after a method name its arguments in parameter order: "RecordId" and "ItemId"
    // feed itemAdd's recordId and equipmentId. Reordering a method's parameters means reordering
    // its strings too.
    add<Op::GetData>("ItemData", &EquipmentDB::getUserItemData, "RecordId");
    add<Op::GetData>("BasicData", &EquipmentDB::findKind, "ItemId");
    add<Op::GetData>("GetAutoEquipItem", &EquipmentDB::getAutoEquipItem, "EquipmentType", "ReqClass");
    add<Op::GetList>("AllItemList", &EquipmentDB::all);
    add<Op::GetList>("GetItemListByOwned", &EquipmentDB::all);
    add<Op::GetList>("ItemList", &EquipmentDB::ofType, "EquipmentType");
    add<Op::GetList>("GetAutoEquipItems", &EquipmentDB::getAutoEquipItems, "ReqClass");
    add<Op::GetCnt>("GetMaximumOwned", &EquipmentDB::countOfType, "EquipmentType");
    add<Op::GetCnt>("GetUserOwned", &EquipmentDB::countOfType, "EquipmentType");
    add<Op::GetCnt>("GetItemTotalQnty", &EquipmentDB::count);
    add<Op::CallbackData>("ItemAdd", &EquipmentDB::addByName, "RecordId", "ItemId");
    add<Op::CallbackData>("ItemEquip", &EquipmentDB::itemEquip, "RecordId", "LinkHeroId");
    add<Op::CallbackData>("ItemUnEquip", &EquipmentDB::itemUnEquip, "RecordId");
    add<Op::CallbackData>("ItemEquipAll", &EquipmentDB::equipAllByName);
    add<Op::CallbackData>("ItemBuildUp", &EquipmentDB::itemBuildUp, "RecordId", "ConsumeEquipmentRecordId");
    add<Op::CallbackData>("ItemUpgrade", &EquipmentDB::itemUpgrade, "RecordId");
    add<Op::CallbackData>("ItemExtract", &EquipmentDB::extractByName, "RecordId");
    add<Op::CallbackData>("ItemExtractAll", &EquipmentDB::extractAllByName);
    add<Op::CallbackData>("DB::Query::Item::AutoBuildup", &EquipmentDB::autoBuildupByName, "EquipmentType");
    add<Op::Sync>("SyncItemList", &EquipmentDB::syncItemList);
    add<Op::Sync>("SyncItemData", &EquipmentDB::syncItemData);
    add<Op::Sync>("DB::Query::Item::SyncAutoItemUpgrade", &EquipmentDB::syncAutoItemUpgradeList);
}

void EquipmentDB::equipAllByName(RowCallback done) { itemEquipAll(withCodeAddress(done)); }
void EquipmentDB::extractByName(int recordId, RowCallback done) { itemExtract(recordId, withCodeAddress(done)); }
void EquipmentDB::extractAllByName(RowCallback done) { itemExtractAll(withCodeAddress(done)); }
void EquipmentDB::autoBuildupByName(int equipmentType, RowCallback done) { itemAutoBuildup(equipmentType, withCodeAddress(done)); }

// ---- The catalogue

void EquipmentDB::load(const TSqliteConnection& connection)
{
    buildUps_.load(connection, "SELECT * FROM tb_item_equipment_buildup", kBuildColumns);
    upgrades_.load(connection, "SELECT * FROM tb_item_equipment_upgrade", kUpgradeColumns);
    yields_.load(connection, "SELECT * FROM tb_item_equipment_extract", kExtractColumns);
    // Has to come before the loop over the kinds below, which looks groupings up. If two rows
    // share a kind and grade, try_emplace keeps the first.
    readRows<StatGroupingData>(connection, "SELECT * FROM tb_item_equipment_stat", kGroupingColumns, [this](const StatGroupingData& row) {
        groupings_.try_emplace({row.EquipmentId, row.Grade}, row.StatGroupGrouping);
    });
    kinds_.load(connection, "SELECT * FROM tb_item_equipment", kKindColumns);

    // The top grade of a type and class is known only after a full pass, hence two loops. Kinds
    // with basic grades 1, 3 and 5 in the same type and class all get a GradeMaximum of 5.
    std::map<std::pair<int, int>, int> topGrades;
    for (const BasicData& kind : kinds_) {
        int& top = topGrades[{kind.EquipmentType, kind.ReqClass}];
        top = std::max(top, kind.BasicGrade);
    }
    for (BasicData& kind : kinds_) {
        kind.ItemCategory = ItemCategory::Equipment;
        kind.StatGroupGrouping = getStatGroupGrouping(kind.Id, kind.BasicGrade);
        kind.GradeMaximum = topGrades[{kind.EquipmentType, kind.ReqClass}];
    }
}

// The pieces go first, while the catalogue rows they point at still exist, and through remove, so
// that heroes, stats and the facade let go of them too.
void EquipmentDB::clear()
{
    while (!pieces_.empty()) remove(pieces_.begin()->first);
    kinds_.clear();
    buildUps_.clear();
    upgrades_.clear();
    yields_.clear();
    groupings_.clear();
    // The next list is treated as a first one again and drops no pieces.
    isFirstSync_ = true;
}

int EquipmentDB::getStatGroupGrouping(int equipmentId, int grade) const
{
    // A missing row gives 0 instead of an error.
    const auto found = groupings_.find({equipmentId, grade});
    return found == groupings_.end() ? 0 : found->second;
}

// ---- The player's pieces

UserData* EquipmentDB::getUserItemData(int recordId)
{
    const auto found = pieces_.find(recordId);
    return found == pieces_.end() ? nullptr : &found->second;
}

EquipmentDB::Pieces EquipmentDB::all()
{
    Pieces pieces;
    for (auto& [id, piece] : pieces_) pieces.push_back(&piece);
    return sortedBy(std::move(pieces), &Piece::Grade, std::greater());
}

EquipmentDB::Pieces EquipmentDB::ofType(int equipmentType)
{
    Pieces pieces = all();
    std::erase_if(pieces, [=](const Piece* piece) { return piece->BasicData->EquipmentType != equipmentType; });
    return pieces;
}

UserData* EquipmentDB::getAutoEquipItem(int equipmentType, int heroClass)
{
    Piece* best = nullptr;
    for (auto& [id, piece] : pieces_) {
        const bool fits = piece.BasicData->EquipmentType == equipmentType && piece.BasicData->ReqClass == heroClass;
        // The comparison is strict and the map runs by ascending id, so among equal pieces the
        // lowest id wins: 4 before 9 if both are grade 3, level 2.
        if (fits && !piece.isWorn() && (!best || piece.isBetterThan(*best))) best = &piece;
    }
    return best;
}

EquipmentDB::Pieces EquipmentDB::getAutoEquipItems(int heroClass)
{
    Pieces best;
    for (int type = 1; type <= kEquipmentTypes; ++type) {
        // A type without a free piece is left out, so the position in the result does not tell the
        // type.
        if (Piece* piece = getAutoEquipItem(type, heroClass)) best.push_back(piece);
    }
    return best;
}

// Sets everything that depends on the kind and grade. The build-up level comes last because
// setBuildUp selects its rows by the BasicData and Grade assigned here.
void EquipmentDB::setKind(Piece& piece, const BasicData& kind, int grade, int buildUp)
{
    piece.BasicData = &kind;
    piece.EquipmentId = kind.Id;
    piece.IsOwned = true;
    piece.Grade = grade;
    piece.GradeMaximum = kind.GradeMaximum;
    piece.StatGroupGrouping = getStatGroupGrouping(kind.Id, grade);

    // An upgrade row carries the grade it leads to, so a piece of grade 2 takes the rows of grade
    // 3. Extraction rows below match the piece's own grade.
    const auto costs = upgrades_.where([&](const UpgradeData& row) { return row.Grade - 1 == grade; });
    const auto yields =
        yields_.where([&](const ExtractData& row) { return row.EquipmentType == kind.EquipmentType && row.Grade == grade; });
    piece.UpgradeDataList.assign(costs.begin(), costs.end());
    piece.ExtractDataList.assign(yields.begin(), yields.end());
    setBuildUp(piece, buildUp);
}

void EquipmentDB::setBuildUp(Piece& piece, int buildUp)
{
    piece.BuildUp = buildUp;
    piece.BuildDataList.clear();
    for (const BuildData& row : buildUps_) {
        if (row.EquipmentType != piece.BasicData->EquipmentType || row.Grade != piece.Grade) continue;
        // Taken from any row of this type and grade, before the level test, so a piece at its
        // maximum still gets the limit. With a Maximum of 5, level 4 collects the rows for level
        // 5, while level 5 finds none for 6 and has an empty price list. If no row matches, the
        // old limit stays.
        piece.BuildMaximum = row.Maximum;
        if (row.BuildUp - 1 == buildUp) piece.BuildDataList.push_back(&row);
    }
}

UserData* EquipmentDB::itemAdd(int recordId, int equipmentId)
{
    const BasicData* kind = findKind(equipmentId);
    if (!kind || pieces_.contains(recordId)) return nullptr;

    Piece& piece = pieces_[recordId] = {.Id = recordId, .Quantity = 1};
    setKind(piece, *kind, kind->BasicGrade, kind->BuildUp);
    // Grade, level and prices are complete by now, before the piece is handed to the stats and the
    // notices.
    startStats(piece);

    if (auto* powerSave = EcoModeController::getInstance(); powerSave->isOn()) powerSave->addStageEquipmentRewardData(&piece);
    UserResourceManager::getInstance()->showInventoryNotice(recordId, kind->EquipmentType);
    UserResourceManager::getInstance()->onDelegateItem(ItemCategory::Equipment, equipmentId);
    return &piece;
}

void EquipmentDB::syncItemList(const json::Value& list)
{
    std::set<int> listed;
    for (const json::Value& record : json::items(list)) {
        const BasicData* kind = findKind(json::getInt(record, "EquipmentId"));
        const int id = json::getInt(record, "Id"), quantity = json::getInt(record, "Quantity"), heroId = wearerOf(record);
        // A skipped record isn't added to listed either, so a piece already held under that id is
        // removed at the end, except on the first sync.
        if (!kind || quantity <= 0) continue;
        const bool isOwed = !OwedRewards::sumOf(ItemCategory::Equipment, kind->Id, id).isZero();
        if (isOwed && !pieces_.contains(id)) continue;  // it is added when it is shown

        Piece& piece = pieces_[id];
        // A piece moving from hero 3 to hero 5 leaves hero 3 here, before the next line overwrites
        // the link. A new entry has a LinkHeroId of 0, so takeOff does nothing for it.
        if (piece.LinkHeroId != heroId) takeOff(piece);
        // Assigns into the existing map entry, which keeps the address that others hold, and
        // resets the remaining fields to their defaults.
        piece = {.Id = id, .Quantity = quantity, .LinkHeroId = heroId};
        setKind(piece, *kind, json::getInt(record, "Grade"), json::getInt(record, "BuildUp"));
        startStats(piece);
        // Runs for an unchanged hero as well, since the assignment above has reset IsEquipped.
        if (heroId != 0) KorvoHeroClassManager::getInstance()->itemSyncEquip(heroId, &piece, false);
        listed.insert(id);
    }

    // The first list may be older than a reward that has arrived meanwhile.
    if (std::exchange(isFirstSync_, false)) return;
    // all() returns a separate vector of pointers, so remove can erase from pieces_ during the
    // loop.
    for (const Piece* piece : all()) {
        if (!listed.contains(piece->Id)) remove(piece->Id);
    }
}

// The erase comes last because the steps before it still use the piece or its address. The id is
// taken by value, since clear passes the key of the very entry that is erased. An unknown id does
// nothing.
void EquipmentDB::remove(int recordId)
{
    Piece* piece = getUserItemData(recordId);
    if (!piece) return;
    takeOff(*piece);
    KorvoItemController::getInstance()->dropFromAutoBuildupMaps(piece);
    StatManager::getInstance()->removeStatContainer(STAT::Group::Item, kStats, recordId);
    pieces_.erase(recordId);
}

void EquipmentDB::useUp(int recordId)
{
    remove(recordId);
    // Pieces dropped by a sync or by clear go straight to remove and skip this notification.
    UserResourceManager::getInstance()->onDelegateItem(ItemCategory::Equipment, 0);
}

}  // namespace DB
