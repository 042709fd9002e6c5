#include "shop/data/ShopDB.h"

#include "battle/stage/StageController.h"
#include "net/V2HttpSession.h"

#include <set>

namespace DB {

using namespace engine;
using namespace Struct::Shop;
using Contract::GiftData;
using Contract::InfoData;

namespace {

/// The columns for a product's looks, followed by those of its own kind.
template <class Row>
std::vector<Column<Row>> looksAnd(std::initializer_list<Column<Row>> own)
{
    std::vector<Column<Row>> columns = {
        {"Id", &Row::Id},
        {"BuyTypeCode", &Row::BuyTypeCode},
        {"IconType", &Row::IconType},
        {"Icon", &Row::Icon},
        {"ProductIconRes", &Row::ProductIconRes},
        {"PurchaseIconRes", &Row::PurchaseIconRes},
        {"GroupName", &Row::GroupName},
        {"ProductName", &Row::ProductName},
        {"PurchaseName", &Row::PurchaseName},
        {"ProductText", &Row::ProductText},
        {"DetailsText", &Row::DetailsText},
        {"Value", &Row::Value},
    };
    columns.insert(columns.end(), own);
    return columns;
}

constexpr Column<BoxData> kBoxColumns[] = {
    {"Id", &BoxData::Id},
    {"BuyTypeCode", &BoxData::BuyTypeCode},
    {"BoxType", &BoxData::BoxType},
    {"BtnDispType", &BoxData::BtnDispType},
    {"UIDispType", &BoxData::UIDispType},
    {"Listable", &BoxData::Listable},
    {"BoxName", &BoxData::BoxName},
    {"ListAnimRes", &BoxData::ListAnimRes},
    {"Value", &BoxData::Value},
    {"PurchaseIconRes", &BoxData::PurchaseIconRes},
    {"PurchaseName", &BoxData::PurchaseName},
    {"Motion", &BoxData::Motion},
    {"ScenePurchase", &BoxData::ScenePurchase},
    {"Skin", &BoxData::Skin},
    {"DetailsText", &BoxData::DetailsText},
    {"ProductIconRes", &BoxData::ProductIconRes},
};

constexpr Column<BoxTicketData> kTicketColumns[] = {
    {"Id", &BoxTicketData::Id}, {"ShopBoxType", &BoxTicketData::ShopBoxType}, {"TicketItemId", &BoxTicketData::TicketItemId}};

constexpr Column<PackageItemData> kPackageColumns[] = {
    {"Id", &PackageItemData::Id},
    {"GroupingId", &PackageItemData::GroupingId},
    {"ItemCategory", &PackageItemData::ItemCategory},
    {"PackageItemId", &PackageItemData::PackageItemId},
    {"Quantity", &PackageItemData::Quantity},
    {"QuantityText", &PackageItemData::QuantityText},
};

constexpr Column<GiftData> kGiftColumns[] = {
    {"Id", &GiftData::Id},
    {"PartId", &GiftData::PartId},
    {"ItemId", &GiftData::ItemId},
    {"ItemCategory", &GiftData::ItemCategory},
    {"Quantity", &GiftData::Quantity},
};

bool isOffered(const Product& product)
{
    return product.IsListed && (product.UserType <= 0 || product.UserType == GameServer::V2HttpSession::getInstance()->getUserType());
}

template <class Row>
std::vector<Row*> falling(std::vector<Row*> rows)
{
    return sortedBy(std::move(rows), &Row::Sorting, std::greater());
}

template <class Row>
std::vector<Row*> offeredWith(Rows<Row>& rows, int contentType, int Product::* member, int value)
{
    return rows.where([&](const Row& row) { return isOffered(row) && row.ContentType == contentType && row.*member == value; });
}

template <class Row, class Test>
std::vector<Row*> firstOfEachGroup(Rows<Row>& rows, int contentType, Test isOpen)
{
    std::set<int> groups;
    return falling(rows.where([&](const Row& row) {
        const bool isShown = isOffered(row) && row.ContentType == contentType && row.DisplayType != ::Shop::DisplayType::Unlisted;
        return isShown && isOpen(row) && groups.insert(row.DisplayGroup).second;
    }));
}

}  // namespace

ShopDB::ShopDB()
{
    add<Op::GetList>("GetNormalList", &ShopDB::getNormalList);
    add<Op::GetList>("GetSpecialList", &ShopDB::getSpecialList);
    add<Op::GetList>("GetNormalListByTypeC", &ShopDB::getNormalListByTypeC, "ContentType");
    add<Op::GetList>("GetSpecialListByTypeC", &ShopDB::getSpecialListByTypeC, "ContentType");
    add<Op::GetList>("GetBoxListByTypeC", &ShopDB::getBoxListByTypeC, "ContentType");
    add<Op::GetList>("GetStoneHeroListByTypeC", &ShopDB::getStoneHeroListByTypeC);
    add<Op::GetList>("GetNormalListByTypeD", &ShopDB::getNormalListByTypeD, "ContentType", "DisplayType");
    add<Op::GetList>("GetSpecialListByTypeD", &ShopDB::getSpecialListByTypeD, "ContentType", "DisplayType");
    add<Op::GetList>("GetNormalListByGroupD", &ShopDB::getNormalListByGroupD, "ContentType", "DisplayGroup");
    add<Op::GetList>("GetSpecialListByGroupD", &ShopDB::getSpecialListByGroupD, "ContentType", "DisplayGroup");
    add<Op::GetList>("GetNormalListByGroupP", &ShopDB::getNormalListByGroupP, "ContentType", "PurchaseGroup");
    add<Op::GetList>("GetSpecialListByGroupP", &ShopDB::getSpecialListByGroupP, "ContentType", "PurchaseGroup");
    add<Op::GetList>("GetPackageItems", &ShopDB::getPackageItems, "GroupingId");
    add<Op::GetList>("GetDrawList", &ShopDB::getDrawList, "ShopBoxId");
    add<Op::GetData>("GetNormalData", &ShopDB::getNormalData, "Id");
    add<Op::GetData>("GetSpecialData", &ShopDB::getSpecialData, "Id");
    add<Op::GetData>("ShopDataById", &ShopDB::getShopDataById, "Id");
    add<Op::GetData>("ShopDataByID", &ShopDB::getShopDataByID, "Id");
    add<Op::GetData>("DB::Query::Shop::GetShopDataByProductCode", &ShopDB::getShopDataByProductCode, "ProductCode");
    addListOperations();
    addBoxOperations();
    addContractOperations();
    addBuyOperations();
}

void ShopDB::load(const TSqliteConnection& connection)
{
    normals_.load(connection, "SELECT * FROM tb_shop_normal",
                  looksAnd<Normal>({{"QuantityText", &Normal::QuantityText}, {"EventName", &Normal::EventName}}));
    specials_.load(connection, "SELECT * FROM tb_shop_special",
                   looksAnd<Special>({{"ReqZone", &Special::ReqZone}, {"EventName", &Special::EventName}}));
    boxes_.load(connection, "SELECT * FROM tb_shop_box", kBoxColumns);
    tickets_.load(connection, "SELECT * FROM tb_shop_box_ticket", kTicketColumns);
    stones_.load(connection, "SELECT * FROM tb_shop_stone_hero",
                 looksAnd<Stones>({{"Quantity", &Stones::Quantity},
                                   {"Bonus", &Stones::Bonus},
                                   {"PriceCategory", &Stones::PriceCategory},
                                   {"PriceItemId", &Stones::PriceItemId},
                                   {"Price", &Stones::Price}}));
    packageItems_.load(connection, "SELECT * FROM tb_package_group", kPackageColumns);
    offers_.load(
        connection, "SELECT * FROM tb_shop_contract",
        looksAnd<InfoData>(
            {{"RewardType", &InfoData::RewardType}, {"QuantityText", &InfoData::QuantityText}, {"EventName", &InfoData::EventName}}));
    gifts_.load(connection, "SELECT * FROM tb_shop_contract_gift", kGiftColumns);
}

void ShopDB::clear()
{
    keepBooking();
    const auto clearAll = [](auto&... all) { (all.clear(), ...); };
    clearAll(normals_, specials_, stones_, packageItems_, resultMap_);
    clearAll(boxes_, draws_, tickets_, pickUps_, normalRates_, pickUpRates_, ticketRates_, drawn_);
    clearAll(offers_, parts_, gifts_, contracts_);
}

// --- Lists

std::vector<ShopNormalData*> ShopDB::getNormalList() { return falling(normals_.where(isOffered)); }

std::vector<ShopSpecialData*> ShopDB::getSpecialList() { return falling(specials_.where(isOffered)); }

std::vector<StoneHeroData*> ShopDB::getStoneHeroListByTypeC() { return falling(stones_.where(isOffered)); }

std::vector<ShopNormalData*> ShopDB::getNormalListByTypeC(int contentType)
{
    return firstOfEachGroup(normals_, contentType, [](const Normal&) { return true; });
}

std::vector<ShopSpecialData*> ShopDB::getSpecialListByTypeC(int contentType)
{
    const int zone = StageController::getInstance()->getHighZoneNum();
    return firstOfEachGroup(specials_, contentType, [zone](const Special& row) { return row.ReqZone <= zone; });
}

std::vector<BoxData*> ShopDB::getBoxListByTypeC(int contentType)
{
    return falling(boxes_.where([&](const Box& box) { return box.ContentType == contentType && box.Listable >= 1; }));
}

std::vector<ShopNormalData*> ShopDB::getNormalListByTypeD(int contentType, int displayType)
{
    return falling(offeredWith(normals_, contentType, &Product::DisplayType, displayType));
}

std::vector<ShopSpecialData*> ShopDB::getSpecialListByTypeD(int contentType, int displayType)
{
    return falling(offeredWith(specials_, contentType, &Product::DisplayType, displayType));
}

std::vector<ShopNormalData*> ShopDB::getNormalListByGroupD(int contentType, int group)
{
    return sortedBy(offeredWith(normals_, contentType, &Product::DisplayGroup, group), &Product::Sorting);
}

std::vector<ShopSpecialData*> ShopDB::getSpecialListByGroupD(int contentType, int group)
{
    return sortedBy(offeredWith(specials_, contentType, &Product::DisplayGroup, group), &Product::Sorting);
}

std::vector<ShopNormalData*> ShopDB::getNormalListByGroupP(int contentType, int group)
{
    return sortedBy(offeredWith(normals_, contentType, &Product::PurchaseGroup, group), &Product::Sorting);
}

std::vector<ShopSpecialData*> ShopDB::getSpecialListByGroupP(int contentType, int group)
{
    return sortedBy(offeredWith(specials_, contentType, &Product::PurchaseGroup, group), &Product::Sorting);
}

std::vector<PackageItemData*> ShopDB::getPackageItems(int groupingId)
{
    return packageItems_.where([&](const PackageItemData& item) { return item.GroupingId == groupingId; });
}

std::vector<ShopBoxData*> ShopDB::getDrawList(int boxId)
{
    auto draws = draws_.where([&](const Draw& draw) { return isOffered(draw) && draw.BoxId == boxId; });
    std::ranges::reverse(draws);
    return draws;
}

// --- Single rows

ShopNormalData* ShopDB::getNormalData(int idOrItemId)
{
    Normal* row = normals_.find(idOrItemId);
    return row ? row : normals_.findBy(&Product::ShopItemId, idOrItemId);
}

Product* ShopDB::getShopDataById(int id) const
{
    for (Product* row : std::initializer_list<Product*>{normals_.find(id), specials_.find(id), draws_.find(id), offers_.find(id)}) {
        if (row) return row;
    }
    return nullptr;
}

Product* ShopDB::findByProductCode(const std::string& code)
{
    if (code.empty()) return nullptr;
    const auto in = [&](auto& rows) -> Product* { return rows.findBy(&Product::ProductCode, code); };
    for (Product* row : {in(normals_), in(specials_), in(draws_), in(offers_)}) {
        if (row) return row;
    }
    return nullptr;
}

ValueMap* ShopDB::getShopDataByID(int id)
{
    resultMap_.clear();
    const Product* row = getShopDataById(id);
    if (!row) return nullptr;
    resultMap_ = ::Shop::Purchase::of(*row).toMap();
    resultMap_.insert({{"Code", row->ProductCode},
                       {"Price", row->Price},
                       {"OriginalPrice", row->OriginalPrice},
                       {"Discount", row->Discount},
                       {"PriceItemId", row->PriceItemId}});
    return &resultMap_;
}

ValueMap* ShopDB::getShopDataByProductCode(const std::string& code)
{
    const Product* row = findByProductCode(code);
    resultMap_ = row ? ::Shop::Purchase::of(*row).toMap() : ValueMap();
    return row ? &resultMap_ : nullptr;
}

}  // namespace DB
