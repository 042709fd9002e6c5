#pragma once

#include <map>
#include <string>

/// The shop's vocabulary. All of these are plain numbers in rows, answers and the map of a purchase.
namespace Shop {

/// Where a product is sold. 2 to 6 are the pages of the shop.
struct ContentType {
    enum : int {
        Goods = 1,
        Box = 2,
        Supplies = 3,
        Daily = 4,
        Weekly = 5,
        Monthly = 6,
        Event = 7,
        Honor = 8,
        LimitedHonor = 9,
        HeroStone = 10,
        Contract = 11,
        Mileage = 12,
        Pass = 13,
    };
};

struct BuyType {
    enum : int { Normal = 1, Box = 2, Special = 3, Contract = 6, HeroStone = 7 };
};

struct BoxType {
    enum : int { Item = 1, Hero = 2, PickUp = 3, HighGrade = 4, Mileage = 5 };
};

/// Any other value is the item category of the currency.
struct PriceCategory {
    enum : int { Free = 4, Ticket = 3015, Money = 3991, Ad = 3996 };
};

struct DisplayType {
    enum : int { Unlisted = 0, Row = 1, Columns = 2, LinkedColumns = 3 };
};

/// What a buyer gets as "BuySuccess".
struct Result {
    enum : int { Bought = 0, Failed = 1 };
};

}  // namespace Shop

namespace DB::Struct {
struct IAPData;
namespace Hero {
struct BasicData;
}
}  // namespace DB::Struct

namespace DB::Struct::Shop {

/// What all products have in common. The content defines their looks, the server their prices and positions.
struct Product {
    explicit Product(int buyType) : BuyType(buyType) {}

    int Id = 0;
    int BuyType;  ///< tells which of the records below it is
    int BuyTypeCode = 0;
    int Sorting = 0;
    int UserType = 0;  ///< if above 0, only for sessions of this type
    int ContentType = 0;
    int DisplayType = 0;
    int DisplayGroup = 0;
    int PurchaseType = 0;
    int PurchaseGroup = 0;
    int GroupType = 0;
    int RewardType = 0;  ///< the kind of ad that pays for it
    bool IsListed = true;

    // What the buyer gets.
    int ItemCategory = 0;
    int ShopItemId = 0;
    int Quantity = 0;
    int Bonus = 0;
    int Mileage = 0;

    // What it costs; money in hundredths.
    int PriceCategory = 0;
    int PriceItemId = 0;
    int Price = 0;
    int OriginalPrice = 0;
    int Discount = 0;
    std::string ProductCode;
    std::string PriceLabel = "0";  ///< a complete text, or a text's key
    const IAPData* StoreProduct = nullptr;

    // Special products and hero stones have a limit.
    int BuyCount = 0;
    int SellCount = 0;
    int ResetType = 0;

    int IconType = 0;
    std::string Icon, ProductIconRes, PurchaseIconRes;
    std::string ProductName, GroupName, PurchaseName, ProductText, QuantityText, DetailsText;
    std::string Value = "0";  ///< how many times its price it is worth
    std::string EventName;

    bool isSoldOut() const { return SellCount != 0 && BuyCount >= SellCount; }
};

struct ShopNormalData : Product {
    ShopNormalData() : Product(::Shop::BuyType::Normal) {}
};

/// A package with a limit.
struct ShopSpecialData : Product {
    ShopSpecialData() : Product(::Shop::BuyType::Special) {}

    int BuyGroup = 0;  ///< products of the same group share their count
    int PackageGrouping = 0;
    int ResetDay = 0;
    int ReqZone = 0;
    std::string SellBegin = "1900-01-01T00:00:00";
    std::string SellEnd = "1900-01-01T00:00:00";
};

/// Stones of the hero whose id it has. On sale once the server has listed them.
struct StoneHeroData : Product {
    StoneHeroData() : Product(::Shop::BuyType::HeroStone)
    {
        IsListed = false;
        PriceLabel.clear();
    }

    int ListNo = 0;
    int ShopType = 0;
    std::string TimeUpdate;
};

struct PackageItemData {
    int Id = 0;
    int GroupingId = 0;
    int ItemCategory = 0;
    int PackageItemId = 0;
    int Quantity = 0;
    std::string QuantityText;
};

/// A kind of summon box. Everything that the server decides comes from the product with the same id.
struct BoxData {
    int Id = 0;
    int Sorting = 0;
    int ContentType = 0;
    int UIDispType = 0;
    int BtnDispType = 0;
    int Listable = 0;
    int BuyCount = 0;  ///< of draws, not of purchases
    int MaxBonusCount = 0;
    int MaxBonusGroupingId = 0;
    int ResetType = 0;
    int BuyType = 0;
    int BuyTypeCode = 0;
    int BoxType = 0;
    std::string BoxName, PurchaseName, DetailsText;
    std::string ListAnimRes, Motion, ScenePurchase, Skin;
    std::string ProductIconRes, PurchaseIconRes;
    std::string Value = "0";
};

/// One way to draw from a box.
struct ShopBoxData : Product {
    ShopBoxData() : Product(::Shop::BuyType::Box) {}

    int BoxId = 0;
    int BoxType = 0;
    int UIDispType = 0;
    int GroupingId = 0;
    int BuyLimit = 0;     ///< for the box's count, unless it has a bonus
    int BuyQuantity = 0;  ///< the number of draws, and of tickets they cost
    int AdvertiseBuy = 0;
    int Exceptable = 0;
    int MaxBonusGroupingId = 0;
    int MaxBonusCount = 0;
    int BtnTextureType = 0;
    int BtnDispPosType = 0;
    std::string AdvertiseUpdate;
    std::string Motion, ScenePurchase, Skin;
};

struct BoxTicketData {
    int Id = 0;
    int ShopBoxType = 0;
    int TicketItemId = 0;
    int ItemCategory = ::Shop::PriceCategory::Ticket;
};

struct BoxRateDetailData {
    int HeroId = 0;
    int Rate = 0;  ///< of 100000
    const Struct::Hero::BasicData* Hero = nullptr;
    int ServerRate = 0;  ///< the rate while the hero isn't featured
};

/// One item of the last draw.
struct RewardBoxItemData {
    int ItemId = 0;
    int ItemCategory = 0;
    int Grade = 1;
    std::string Quantity = "0";
    std::string Icon, Name;
    bool IsNewHero = false;
};

namespace PickUp {

/// The hero that a box features for a time. Every list from the server replaces all these records.
struct Data {
    int Id = 0;
    int BoxId = 0;
    int ListNo = 0;
    int HeroId = 0;
    int NextHeroId = 0;
    int ResetType = 0;
    std::string TimeUpdate;
    BoxData* Box = nullptr;
    std::map<int, ShopBoxData*> Products;
};

}  // namespace PickUp

/// A contract is bought once and then has a gift on each of a number of days. Its four records share one id.
namespace Contract {

struct InfoData : Product {
    InfoData() : Product(::Shop::BuyType::Contract) { PriceLabel.clear(); }
};

struct PartData {
    int Id = 0;
    int Code = 0;
    int ResetType = 0;
    int ClaimMax = 0;
    std::string NameKr, BonusInfo;
};

struct GiftData {
    int Id = 0;
    int PartId = 0;
    int ItemId = 0;
    int ItemCategory = 0;
    int Quantity = 0;
};

struct UserData {
    int Id = 0;
    int PartId = 0;
    int ClaimCount = 0;
    int InUse = 0;
    std::string TimeUpdate;
    bool IsCollected = true;  ///< nothing can be collected now
    InfoData* Info = nullptr;
    PartData* Part = nullptr;
    GiftData* Gift = nullptr;

    bool hasGift() const { return InUse != 0 && !IsCollected; }
    bool isFinished() const { return InUse == 1 && Part && ClaimCount == Part->ClaimMax; }
};

}  // namespace Contract

}  // namespace DB::Struct::Shop
