/*
 * Applies the server's shop lists to product rows that exist already, and asks for the shop's
 * lists anew on request. The sync methods look up the row for a record; offers then go on through
 * syncOffer and syncPriceData, which settle the price label. A record without a matching row
 * changes nothing, so the lists handled here never add a product. The player's counts come in
 * lists of their own and are judged by the reset types that the product lists brought. Prices that
 * the store delivers separately enter through syncProductData.
 */
#include "app/Texts.h"
#include "app/TimeManager.h"
#include "items/data/Items.h"
#include "net/V2SM.h"
#include "purchase/IAPController.h"
#include "shop/data/ShopDB.h"

/// The server's data about the products: their positions, prices and limits, and how many the player has bought.
namespace DB {

using namespace engine;
using namespace Struct::Shop;
using GameServer::V2Type;

namespace {

/// If they are missing in a list, they are read as 0.
constexpr Column<Product> kOfferKeys[] = {
    {"Sorting", &Product::Sorting},
    {"ContentType", &Product::ContentType},
    {"DisplayType", &Product::DisplayType},
    {"DisplayGroup", &Product::DisplayGroup},
    {"PurchaseType", &Product::PurchaseType},
    {"GroupType", &Product::GroupType},
    {"ItemCategory", &Product::ItemCategory},
    {"ShopItemId", &Product::ShopItemId},
    {"Quantity", &Product::Quantity},
    {"PriceCategory", &Product::PriceCategory},
    {"PriceItemId", &Product::PriceItemId},
    {"Price", &Product::Price},
    {"OriginalPrice", &Product::OriginalPrice},
    {"Discount", &Product::Discount},
    {"ProductCode", &Product::ProductCode},
};

/// Contracts and hero stones have none of these.
constexpr Column<Product> kShopKeys[] = {{"RewardType", &Product::RewardType},
                                         {"PurchaseGroup", &Product::PurchaseGroup},
                                         {"Bonus", &Product::Bonus},
                                         {"Mileage", &Product::Mileage}};

// ResetType has to be in the row before the player's count is read, because countThisPeriod judges
// the count by it. A SellCount of 0 means no limit, as isSoldOut tests it.
constexpr Column<ShopSpecialData> kSpecialKeys[] = {
    {"UserType", &ShopSpecialData::UserType},
    {"BuyGroup", &ShopSpecialData::BuyGroup},
    {"PackageGrouping", &ShopSpecialData::PackageGrouping},
    {"SellCount", &ShopSpecialData::SellCount},
    {"ResetType", &ShopSpecialData::ResetType},
    {"ResetDay", &ShopSpecialData::ResetDay},
    {"SellBegin", &ShopSpecialData::SellBegin},
    {"SellEnd", &ShopSpecialData::SellEnd},
};

// ListNo is what syncUserStoneHero matches the player's counts by, so this list has to be applied
// before those counts.
constexpr Column<StoneHeroData> kStoneKeys[] = {{"ListNo", &StoneHeroData::ListNo},
                                                {"ShopType", &StoneHeroData::ShopType},
                                                {"SellCount", &StoneHeroData::SellCount},
                                                {"ResetType", &StoneHeroData::ResetType}};

/// The player's counts depend on the products' reset types, so the products come first.
constexpr V2Type kReload[] = {
    V2Type::ShopNormalList,      V2Type::ShopSpecialList,  V2Type::ShopBoxList,           V2Type::ShopStoneHeroList,
    V2Type::UserShopSpecialList, V2Type::UserShopBoxList,  V2Type::UserShopStoneHeroList, V2Type::PickUpDataList,
    V2Type::ContractInfoList,    V2Type::ContractPartList, V2Type::ContractUserDataList,
};

// Sends one request and goes on from its callback, so a list is asked for only after the callback
// of the one before. The number that the callback brings is ignored and doesn't stop the chain.
// The lambda holds only a view of the array, which has to outlive the last answer, as the constant
// kReload does. With its 11 lists, done runs after the eleventh callback, with a null row.
void askInTurn(std::span<const V2Type> lists, const RowCallback& done)
{
    if (lists.empty()) return done(nullptr);
    V2SM::getInstance()->send(lists.front(), [lists, done](int) { askInTurn(lists.subspan(1), done); });
}

// A record keeps the BuyCount it had at UpdatedAt. If a reset has come since then, those purchases
// no longer use up the limit: 3 bought yesterday under a daily reset count as 0 today.
int countThisPeriod(const json::Value& record, int resetType)
{
    const auto* time = TimeManager::getInstance();
    const bool isOver = time->isResetChecker(ResetType(resetType), time->getTimeStamp(json::getText(record, "UpdatedAt")));
    return isOver ? 0 : json::getInt(record, "BuyCount");
}

// Only the label changes; Price stays the server's number. A box passes its id to the store's
// record but gets no StoreProduct. Other rows hold a plain pointer, so the store's record has to
// stay in place until syncPriceData clears or replaces it.
void takeStorePrice(Product& product, Struct::IAPData& store)
{
    product.PriceLabel = store.description;
    store.shopId = product.Id;
    if (product.BuyType != ::Shop::BuyType::Box) product.StoreProduct = &store;
}

std::string labelOf(const Product& product)
{
    using Category = ::Shop::PriceCategory;
    const bool isBox = product.BuyType == ::Shop::BuyType::Box;
    // Hero stones show the bare number whatever their category is, so they are settled before the
    // switch.
    if (product.BuyType == ::Shop::BuyType::HeroStone) return toText(product.Price);
    switch (product.PriceCategory) {
        case Category::Money:
            // Outside of boxes the hundredths become whole units here: a Price of 600 is shown as
            // 6.
            return isBox ? text("data_0049_05", 0, product.Price) : text("ui_rmb", product.Price / 100.0);
        case Category::Ad:
            return isBox ? "ui_0061_02" : "ui_0061";
        case Category::Ticket:
            return isBox ? "" : text("data_0028_07", product.Price);
        case Category::Free:
            return "ui_0058_03";
        default:
            return toText(product.Price);
    }
}

}  // namespace

void ShopDB::addListOperations()
{
    // The two lists of the player's counts go through syncCounts, which takes a booked purchase
    // off, applies the records and puts it back on. Without the first step, a product that the
    // list leaves out would have its booking counted twice.
    addSyncEach("SyncNormalList", &ShopDB::syncNormal);
    addSyncEach("SyncSpecialList", &ShopDB::syncSpecial);
    addSyncEach("SyncStoneHeroList", &ShopDB::syncStoneHero);
    add<Op::Sync>("SyncUserSpecialList", &ShopDB::syncCounts<&ShopDB::syncUserSpecial>);
    add<Op::Sync>("SyncUserStoneHeroList", &ShopDB::syncCounts<&ShopDB::syncUserStoneHero>);
    add<Op::GetData>("ShopSyncProductData", &ShopDB::syncProductData);
    add<Op::CallbackData>("ShopReloadList", &ShopDB::reloadShopList);
}

void ShopDB::reloadShopList(const RowCallback& done) { askInTurn(kReload, done); }

void ShopDB::syncOffer(const json::Value& record, Product& product)
{
    readRecord<Product>(record, kOfferKeys, product);
    if (product.BuyType == ::Shop::BuyType::Contract || product.BuyType == ::Shop::BuyType::HeroStone) {
        product.PurchaseGroup = json::getInt(record, "PurchageGroup");
    } else {
        readRecord<Product>(record, kShopKeys, product);
        // Runs after readRecord, which writes the server's category into the row each time, and
        // before syncPriceData, so that the label comes from the Free case and not from the number
        // 0.
        if (product.PriceCategory == ItemCategory::Ruby && product.Price == 0) product.PriceCategory = ::Shop::PriceCategory::Free;
    }
    syncPriceData(product);
}

void ShopDB::syncPriceData(Product& product)
{
    // The old pointer goes first, because the product may now cost something other than money, or
    // its code may not be found in the store.
    product.StoreProduct = nullptr;
    if (product.PriceCategory == ::Shop::PriceCategory::Money && product.BuyType != ::Shop::BuyType::HeroStone) {
        // With a store price the method ends here and IsListed keeps its value. Without one, the
        // row is listed with a label made from the server's price.
        if (auto* store = IAPController::getInstance()->getProductData(product.ProductCode)) return takeStorePrice(product, *store);
    }
    product.IsListed = true;
    product.PriceLabel = labelOf(product);
}

Product* ShopDB::syncProductData(Struct::IAPData* storeProduct)
{
    Product* product = storeProduct ? findByProductCode(storeProduct->productId) : nullptr;
    // Boxes are turned away before anything is changed, just like a null or unknown store product.
    if (!product || product->BuyType == ::Shop::BuyType::Box) return nullptr;
    product->IsListed = true;
    takeStorePrice(*product, *storeProduct);
    return product;
}

void ShopDB::syncNormal(const json::Value& record)
{
    if (Normal* row = normals_.find(json::getInt(record, "Id"))) syncOffer(record, *row);
}

void ShopDB::syncSpecial(const json::Value& record)
{
    Special* row = specials_.find(json::getInt(record, "Id"));
    if (!row) return;
    readRecord<Special>(record, kSpecialKeys, *row);
    syncOffer(record, *row);
}

void ShopDB::syncStoneHero(const json::Value& record)
{
    Stones* row = stones_.find(json::getInt(record, "ShopItemId"));
    if (!row) return;
    readRecord<Stones>(record, kStoneKeys, *row);
    syncOffer(record, *row);
}

void ShopDB::syncUserSpecial(const json::Value& record)
{
    // The record names one product, but its count goes to the whole BuyGroup, under the reset type
    // of the product named.
    if (const Special* row = specials_.find(json::getInt(record, "SpecialId"))) setBuyCount(*row, countThisPeriod(record, row->ResetType));
}

void ShopDB::setBuyCount(const Special& special, int count)
{
    // The count is set, not added, so of two records for the same group the later one stands.
    for (Special& row : specials_) {
        if (row.BuyGroup == special.BuyGroup) row.BuyCount = count;
    }
}

void ShopDB::syncUserStoneHero(const json::Value& record)
{
    // There is no break after a match: every row with this ListNo takes the count, each judged by
    // its own ResetType.
    for (Stones& row : stones_) {
        if (row.ListNo != json::getInt(record, "ListNo")) continue;
        row.BuyCount = countThisPeriod(record, row.ResetType);
        row.TimeUpdate = json::getText(record, "TimeUpdate");
    }
}

}  // namespace DB
