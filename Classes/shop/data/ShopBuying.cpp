#include "engine/scene/Events.h"
#include "items/data/Items.h"
#include "net/V2SM.h"
#include "purchase/packs/Offers.h"
#include "shop/data/ItemBuyManager.h"
#include "shop/data/ShopDB.h"

/// A purchase is first paid and counted on the device. The booking remembers both, so that a refusal takes back exactly that.
namespace DB {

using namespace engine;
using ::Shop::BoxType;
using ::Shop::BuyType;
using ::Shop::PriceCategory;
using ::Shop::Purchase;

namespace {

Price priceIn(int category, const ShopDB::Product& product)
{
    return {{category == PriceCategory::Free ? int(ItemCategory::Ruby) : category, product.PriceItemId, product.Price}};
}

bool isWithinLimit(const ShopDB::Draw& draw, const ShopDB::Box& box)
{
    return draw.MaxBonusGroupingId != 0 || box.BuyCount + draw.BuyQuantity <= draw.BuyLimit;
}

void tell(bool isBooked) { Events::send(isBooked ? ItemBuyManager::kSuccessEvent : ItemBuyManager::kFailEvent); }

}  // namespace

void ShopDB::addBuyOperations()
{
    for (const char* name : {"BuyItem", "BuyBox", "BuyBoxHero"}) add<Op::CallbackData>(name, &ShopDB::callbackBuy);
    for (const char* name : {"BuyPickUp", "BuyContract"}) add<Op::CallbackData>(name, &ShopDB::callbackBuyAndTell);
    add<Op::CallbackData>("AdBuyItem", &ShopDB::callbackAdBuyItem);
    add<Op::CallbackData>("AdBuyBox", &ShopDB::callbackAdBuyBox);
    add<Op::CallbackData>("ShopRestore", &ShopDB::callbackRestore);
    add<Op::SetData>("SyncBuyItem", &ShopDB::syncItemBuy, "Id");
}

bool ShopDB::book(const Purchase& purchase)
{
    keepBooking();
    const int id = purchase.id;
    const auto payFor = [this](const Product* product) { return product && pay(priceIn(product->PriceCategory, *product)); };
    const auto payAndCount = [&](Product* product) {
        if (!product || !product->IsListed || product->BuyCount >= product->SellCount || !payFor(product)) return false;
        count(*product);
        return true;
    };

    switch (purchase.buyType) {
        case BuyType::Normal:
            return payFor(normals_.find(id));
        case BuyType::Special:
            return payAndCount(specials_.find(id));
        case BuyType::HeroStone:
            return payAndCount(stones_.find(id));
        case BuyType::Box:
            return bookDraw(id, purchase.priceCategory);
        case BuyType::Contract:
            return contracts_.find(id) && payFor(contracts_.find(id)->Info);
        default:
            return false;
    }
}

bool ShopDB::bookDraw(int id, int priceCategory)
{
    Draw* draw = draws_.find(id);
    const Box* box = draw ? boxes_.find(draw->BoxId) : nullptr;
    if (!box) return false;
    if (draw->BoxType == BoxType::PickUp && !getPickUpData(id)) return false;
    if ((draw->BoxType == BoxType::Item || draw->BoxType == BoxType::Mileage) && !isWithinLimit(*draw, *box)) return false;

    Price price = priceIn(priceCategory, *draw);
    if (priceCategory == PriceCategory::Ticket && box->ContentType != ::Shop::ContentType::Mileage) {
        const auto* ticket = getBoxTicketData(box->BoxType);
        if (!ticket) return false;
        price = {{ticket->ItemCategory, ticket->TicketItemId, draw->BuyQuantity}};
    }
    if (!pay(price)) return false;
    count(*draw);
    return true;
}

bool ShopDB::bookForAd(const Purchase& purchase)
{
    keepBooking();
    if (purchase.buyType == BuyType::Box) {
        Draw* draw = draws_.find(purchase.id);
        const Box* box = draw ? boxes_.find(draw->BoxId) : nullptr;
        if (!box || !isWithinLimit(*draw, *box)) return false;
        count(*draw);
    }
    Special* special = purchase.buyType == BuyType::Special ? specials_.find(purchase.id) : nullptr;
    if (special && special->BuyCount < special->SellCount) count(*special);
    return true;
}

bool ShopDB::pay(const Price& price)
{
    payment_ = Payment::take(price);
    return bool(payment_);
}

void ShopDB::count(Product& product)
{
    counted_ = &product;
    addCount(product, 1);
}

void ShopDB::addCount(Product& product, int purchases)
{
    if (product.BuyType == BuyType::Special) return setBuyCount(static_cast<Special&>(product), product.BuyCount + purchases);
    if (product.BuyType == BuyType::Box) {
        const auto& draw = static_cast<Draw&>(product);
        boxes_.find(draw.BoxId)->BuyCount += purchases * draw.BuyQuantity;
    } else {
        product.BuyCount += purchases;
    }
}

void ShopDB::keepBooking()
{
    payment_.keep();
    counted_ = nullptr;
}

void ShopDB::undoBooking(bool refund)
{
    if (counted_) addCount(*counted_, -1);
    if (refund) payment_.giveBack();
    keepBooking();
}

bool ShopDB::isPurseInDoubt(int resultCode)
{
    constexpr int kCodes[] = {4, 6, 2004, 2006};
    return std::ranges::count(kCodes, resultCode) > 0;
}

void ShopDB::undoRefused(const Purchase& purchase, int resultCode, Callback<void()> done)
{
    undoBooking(!isPurseInDoubt(resultCode));
    const bool isDrawByAd = purchase.buyType == BuyType::Box && purchase.priceCategory == PriceCategory::Ad;
    if (!isDrawByAd) return done();
    V2SM::getInstance()->send(GameServer::V2Type::UserAdvertiseList, [done](int) { done(); });
}

void ShopDB::syncItemBuy(int id)
{
    const Special* special = specials_.find(id);
    if (!special) return;
    setBuyCount(*special, special->BuyCount + 1);
    if (special->ResetType == 0) return;
    // The purchase counts for the day, week or month of the order. If that is over, the product is on sale again.
    V2SM::getInstance()->send(GameServer::V2Type::UserShopSpecialList, [this, id, count = special->BuyCount](int) {
        const Special* bought = specials_.find(id);
        if (bought && bought->BuyCount != count) Events::send(offers::kLateOrderEvent);
    });
}

// --- The same by name

void ShopDB::callbackBuy(const ValueMap& purchase) { tell(book(Purchase::fromMap(purchase))); }

void ShopDB::callbackBuyAndTell(const ValueMap& purchase, const RowCallback& done)
{
    const bool isBooked = book(Purchase::fromMap(purchase));
    done(nullptr);
    tell(isBooked);
}

void ShopDB::callbackAdBuyItem(const ValueMap& purchase, const RowCallback& done)
{
    bookForAd(Purchase::fromMap(purchase));
    done(nullptr);
}

void ShopDB::callbackAdBuyBox(const ValueMap& purchase, const RowCallback& done)
{
    const Purchase draw = Purchase::fromMap(purchase);
    done(bookForAd(draw) ? draws_.find(draw.id) : nullptr);
}

void ShopDB::callbackRestore(const ValueMap& purchase, const RowCallback& done)
{
    undoRefused(Purchase::fromMap(purchase), VMHelper::getInt(purchase, "ResultCode"), [done] { done(nullptr); });
}

}  // namespace DB
