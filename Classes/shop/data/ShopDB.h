#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/Payment.h"
#include "shop/data/Purchase.h"
#include "shop/data/ShopData.h"

namespace DB {

/// Everything that is on sale, and how much of it the player has bought. ShopAssistant has what most screens need.
class ShopDB : public UnitData {
public:
    static constexpr Type kType = Shop;

    using Product = Struct::Shop::Product;
    using Normal = Struct::Shop::ShopNormalData;
    using Special = Struct::Shop::ShopSpecialData;
    using Stones = Struct::Shop::StoneHeroData;
    using Box = Struct::Shop::BoxData;
    using Draw = Struct::Shop::ShopBoxData;
    using Rate = Struct::Shop::BoxRateDetailData;
    using Drawn = Struct::Shop::RewardBoxItemData;
    using PickUp = Struct::Shop::PickUp::Data;
    using Contract = Struct::Shop::Contract::UserData;

    ShopDB();
    void clear() override;

    // The offers for this player, by descending Sorting. "ByTypeC" returns one product of each display group.
    std::vector<Normal*> getNormalList();
    std::vector<Special*> getSpecialList();
    std::vector<Normal*> getNormalListByTypeC(int contentType);
    std::vector<Special*> getSpecialListByTypeC(int contentType);
    std::vector<Box*> getBoxListByTypeC(int contentType);
    std::vector<Stones*> getStoneHeroListByTypeC();
    std::vector<Normal*> getNormalListByTypeD(int contentType, int displayType);
    std::vector<Special*> getSpecialListByTypeD(int contentType, int displayType);

    // The members of a display or purchase group, by ascending Sorting.
    std::vector<Normal*> getNormalListByGroupD(int contentType, int group);
    std::vector<Special*> getSpecialListByGroupD(int contentType, int group);
    std::vector<Normal*> getNormalListByGroupP(int contentType, int group);
    std::vector<Special*> getSpecialListByGroupP(int contentType, int group);
    std::vector<Struct::Shop::PackageItemData*> getPackageItems(int groupingId);

    // Single rows, listed or not.
    Normal* getNormalData(int idOrItemId);
    Special* getSpecialData(int id) const { return specials_.find(id); }
    Product* getShopDataById(int id) const;  ///< of any kind except hero stones
    Product* findByProductCode(const std::string& code);

    // Boxes (ShopBoxes.cpp).
    Box* getMileageBoxData(int contentType) { return boxes_.findBy(&Box::ContentType, contentType); }
    Draw* getMileageShopBoxData(int contentType);
    Struct::Shop::BoxTicketData* getBoxTicketData(int boxType);
    std::vector<Draw*> getDrawList(int boxId);
    std::vector<Drawn*> getRewardBoxItemList();  ///< valid until the next draw's answer
    PickUp* getPickUpData(int productId);
    std::vector<PickUp*> getPickUpDataList();
    std::vector<PickUp*> getPickUpDataListByBoxId(int boxId);
    void callbackReloadPickUp(int boxId, engine::Callback<void(PickUp*)> done);  ///< null for a box without one
    std::vector<Rate*> getNormalBoxRateList() { return normalRates_.all(); }
    std::vector<Rate*> getPickupBoxRateList() { return pickUpRates_.all(); }
    std::vector<Rate*> getTicketBoxRateList() { return ticketRates_.all(); }

    // Contracts (ShopContracts.cpp).
    std::vector<Contract*> getContractDataList();
    void callbackContractCollect(int id, const RowCallback& done);

    // The server's lists and the store's prices (ShopLists.cpp).
    void reloadShopList(const RowCallback& done);
    Product* syncProductData(Struct::IAPData* storeProduct);  ///< the row keeps the pointer

    // Paying and counting ahead of the server, for ItemBuyManager (ShopBuying.cpp). There is only one booking at a time.
    bool book(const ::Shop::Purchase& purchase);
    bool bookForAd(const ::Shop::Purchase& purchase);  ///< only counts
    void keepBooking();
    void undoBooking(bool refund);
    void undoRefused(const ::Shop::Purchase& purchase, int resultCode, engine::Callback<void()> done);
    void syncItemBuy(int id);                    ///< counts a special product that was bought with money
    static bool isPurseInDoubt(int resultCode);  ///< after such a refusal, nothing is given back

private:
    void load(const TSqliteConnection& connection) override;
    engine::ValueMap* getShopDataByID(int id);  ///< valid until the next call of either
    engine::ValueMap* getShopDataByProductCode(const std::string& code);

    void addListOperations();
    void syncNormal(const engine::json::Value& record);
    void syncSpecial(const engine::json::Value& record);
    void syncStoneHero(const engine::json::Value& record);
    void syncUserSpecial(const engine::json::Value& record);
    void syncUserStoneHero(const engine::json::Value& record);
    static void syncOffer(const engine::json::Value& record, Product& product);
    static void syncPriceData(Product& product);
    void setBuyCount(const Special& special, int count);

    void addBoxOperations();
    void syncBox(const engine::json::Value& record);
    void syncUserBox(const engine::json::Value& record);
    void syncBuyBox(const engine::json::Value& record);
    void syncBuyBoxItemList(const engine::json::Value& list);
    void syncBuyMileageItemList(const engine::json::Value&) {}
    void syncPickUpList(const engine::json::Value& list);
    void syncBoxRateDetail(const engine::json::Value& list);
    void reloadPickupBoxRateList(int featuredHero);
    PickUp* currentPickUp(int boxId);

    void addContractOperations();
    Contract& contractState(int id);
    void syncContractInfo(const engine::json::Value& record);
    void syncContractPart(const engine::json::Value& record);
    void syncContractUserData(const engine::json::Value& record);
    void syncContractBuy(const engine::json::Value& answer);
    void syncContractCollect(const engine::json::Value& answer);

    void addBuyOperations();
    void callbackBuy(const engine::ValueMap& purchase);
    void callbackBuyAndTell(const engine::ValueMap& purchase, const RowCallback& done);
    void callbackAdBuyItem(const engine::ValueMap& purchase, const RowCallback& done);
    void callbackAdBuyBox(const engine::ValueMap& purchase, const RowCallback& done);
    void callbackRestore(const engine::ValueMap& purchase, const RowCallback& done);  ///< what it restores depends on the "ResultCode"
    bool bookDraw(int id, int priceCategory);
    bool pay(const Price& price);
    void count(Product& product);
    void addCount(Product& product, int purchases);

    /// The server's counts don't include the purchase that is under way.
    template <auto SyncCount>
    void syncCounts(const engine::json::Value& list)
    {
        if (counted_) addCount(*counted_, -1);
        for (const auto& record : engine::json::items(list)) (this->*SyncCount)(record);
        if (counted_) addCount(*counted_, 1);
    }

    Rows<Normal> normals_;
    Rows<Special> specials_;
    Rows<Stones> stones_;
    Rows<Struct::Shop::PackageItemData> packageItems_;

    Rows<Box> boxes_;
    Rows<Draw> draws_;
    Rows<Struct::Shop::BoxTicketData> tickets_;
    Rows<PickUp> pickUps_;
    Rows<Rate, &Rate::HeroId> normalRates_, pickUpRates_, ticketRates_;
    std::vector<Drawn> drawn_;

    Rows<Struct::Shop::Contract::InfoData> offers_;
    Rows<Struct::Shop::Contract::PartData> parts_;
    Rows<Struct::Shop::Contract::GiftData, &Struct::Shop::Contract::GiftData::PartId> gifts_;
    Rows<Contract, &Contract::PartId> contracts_;

    engine::ValueMap resultMap_;
    Payment payment_;
    Product* counted_ = nullptr;  ///< the product that is being bought, if it has a count
};

}  // namespace DB
