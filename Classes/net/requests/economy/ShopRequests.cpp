/*
 * Reads the shop's lists and carries out its purchases, box draws and contracts. The plain lists
 * share a single class, which looks up its path and sync operation in a table by its V2Type. The
 * purchases differ mainly in what they do with the answer: the object updates stored data through
 * FindData, while the list holds the rewards, which are shown in a popup, granted at once or left
 * to the sender. Draws and contracts each have a base class with the common handling, and the
 * derived requests add their paths.
 */
#include "app/EventLogManager.h"
#include "data/FindData.h"
#include "events/missions/Goals.h"
#include "items/data/ItemCreator.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2HttpData.h"
#include "shop/data/ShopAssistant.h"
#include "ui/popups/PopupCreator.h"

#include <algorithm>

using namespace engine;

namespace GameServer {

namespace {

int syncShop(std::string_view operation, const json::Value& answer) { return FindData::syncData(DB::UnitData::Shop, operation, answer); }

// Anything but an object is passed over with 0, so an answer that brings only a list doesn't fail
// here.
int syncShopObject(std::string_view operation, const json::Value& object)
{
    return object.IsObject() ? syncObject(DB::UnitData::Shop, operation, object) : 0;
}

// --- Lists

struct ShopList {
    // The key by which setV2Type finds the row; the first match counts.
    V2Type type;
    std::string_view path;
    // Tells FindData which of the shop's sync operations takes the list.
    std::string_view operation;
    // If true, checkObject decides the result for the answer's object; if false, the object is
    // ignored and gives 0.
    bool checksObject;
};

// Must stay in step with the family below: each type registered there for V2ShopList needs a row
// here, because setV2Type uses the row it finds without testing for the end of the table.
constexpr ShopList kLists[] = {
    {V2Type::ShopNormalList, "api/Resource/ShopNormals", "SyncNormalList", true},
    {V2Type::ShopSpecialList, "api/Resource/ShopSpecials", "SyncSpecialList", true},
    {V2Type::ShopBoxList, "api/Resource/ShopBoxes", "SyncBoxList", true},
    {V2Type::ShopStoneHeroList, "api/Resource/Shopstoneheroes", "SyncStoneHeroList", true},
    {V2Type::ShopBoxDetails, "api/Resource/ShopBoxDetails", "SyncBoxDetails", true},
    {V2Type::PickUpDataList, "api/Resource/ShopBoxHerogroups", "SyncPickUpDataList", false},
    {V2Type::UserShopSpecialList, "api/User/Specials/{PlayerId}", "SyncUserSpecialList", false},
    {V2Type::UserShopBoxList, "api/User/ShopBoxes/{PlayerId}", "SyncUserBoxList", true},
    {V2Type::UserShopStoneHeroList, "api/User/Shopstoneheroes/{PlayerId}", "SyncUserStoneHeroList", false},
    {V2Type::ContractInfoList, "api/Resource/ShopContracts", "SyncContractInfoDataList", false},
    {V2Type::ContractPartList, "api/Resource/Shopcontractparts", "SyncContractPartDataList", false},
    {V2Type::ContractUserDataList, "api/User/Contractgifts/{PlayerId}", "SyncContractUserDataList", false},
};

class V2ShopList : public V2HttpData {
public:
    V2ShopList() : V2HttpData(Get, {}) {}

    // Has to run before the request is built or an answer is parsed, since the constructor leaves
    // the path empty and list_ null. For ShopBoxList, for example, the path becomes
    // api/Resource/ShopBoxes and the list later goes to SyncBoxList.
    void setV2Type(V2Type type) override
    {
        V2HttpData::setV2Type(type);
        list_ = std::ranges::find(kLists, type, &ShopList::type);
        setPath(Get, list_->path);
    }

protected:
    int onParseResponseObject(const json::Value& object) override { return list_->checksObject ? checkObject(object) : 0; }
    int onParseResponseList(const json::Value& list) override { return syncShop(list_->operation, list); }

private:
    const ShopList* list_ = nullptr;
};

// --- Products

constexpr std::string_view kBuyByOrder = "api/User/Buys/Do/{PlayerId}/{BuyType}/{Id}?userKey={UserKey}&orderId={orderID:text}";

class V2UserBuy : public V2HttpData {
public:
    V2UserBuy() : V2HttpData(Post, "api/User/Buys/Do/{PlayerId}/{BuyTypeCode}/{Id}?userKey={UserKey}") {}

protected:
    // Keeps the id for onParseResponseList, which needs it to look up the special offer. For a
    // purchase the path with the order id has to be set before the base class builds the request.
    HttpRequest build(const ValueMap& parameters) override
    {
        id_ = VMHelper::getInt(parameters, "Id");
        if (VMHelper::getBool(parameters, "isPurchase"))
            setPath(Post, "api/User/Buys/Do/{PlayerId}/{BuyTypeCode}/{Id}?userKey={UserKey}&orderId={orderID:text}");
        return V2HttpData::build(parameters);
    }

    /// A package may contain a pass.
    int onParseResponseObject(const json::Value& object) override { return FindData::syncData(DB::UnitData::VIP, "SyncUserBuy", object); }

    // Shows the rewards first, then reports what the purchase counts for. An empty list is no
    // error: it gives 0 without popup, goal or log.
    int onParseResponseList(const json::Value& list) override
    {
        if (list.Empty()) return 0;
        PopupCreator::createRewardPopup(list, {.onTop = true});
        // Goals are reported only if the id belongs to a special offer, and then only for weekly
        // or monthly content.
        if (const auto* special = ShopAssistant::getSpecailData(id_)) {
            if (special->ContentType == Shop::ContentType::Weekly) reportGoal(GoalType::ShopBuys5);
            if (special->ContentType == Shop::ContentType::Monthly) reportGoal(GoalType::ShopBuys6);
        }

        // One mileage ticket among the rewards is enough, and several still make a single log
        // entry. The logged points are the player's whole stock as UserResourceManager has it, not
        // the amount in this list.
        if (std::ranges::count(RewardList(list).entries(), ItemId::MileageTicket, &RewardList::Entry::ItemId) > 0) {
            const int points = UserResourceManager::getInstance()->getUserResCnt(ItemId::MileageTicket, ItemCategory::Ticket);
            logDeed("act_shop_point", {{"point", points}, {"point_cout", 0}});
        }
        return 0;
    }

private:
    int id_ = 0;
};

// Sends an order id with every purchase, where V2UserBuy does so only for isPurchase. Its rewards
// are shown but reported to no goal.
class V2DoUserBuyVIP : public V2HttpData {
public:
    V2DoUserBuyVIP() : V2HttpData(Post, kBuyByOrder) {}

protected:
    int onParseResponseObject(const json::Value& object) override { return FindData::syncData(DB::UnitData::VIP, "SyncUserBuy", object); }

    int onParseResponseList(const json::Value& list) override
    {
        if (!list.Empty()) PopupCreator::createRewardPopup(list, {.onTop = true});
        return 0;
    }
};

// --- Boxes

/// The drawn items are granted at once; the cards show them afterwards.
class DrawRequest : public V2HttpData {
protected:
    DrawRequest(std::string_view path, bool countsHeroes) : V2HttpData(Post, path), countsHeroes_(countsHeroes) {}

    // The sync's result is kept and returned at the end; it doesn't decide whether the items are
    // created.
    int onParseResponseList(const json::Value& list) override
    {
        const int result = syncShop("SyncBuyBoxItemList", list);
        int heroes = 0;
        for (const auto& entry : json::items(list)) {
            const auto reward = RewardList::read(entry);
            ItemCreator::createItem(reward);
            // The comparison adds 1 for a hero and 0 for anything else, so ten entries with three
            // heroes give 3.
            heroes += reward.ItemCategory == ItemCategory::Hero;
        }
        // Reported once for the whole draw with the sum, not once per hero.
        if (countsHeroes_) reportGoal(GoalType::HeroesDrawn, heroes);
        return result;
    }

private:
    // True for the hero box and the pick-up, whose heroes count towards HeroesDrawn; the high
    // grade box and the plain boxes pass false.
    bool countsHeroes_;
};

struct V2UserBuyHeroBox : DrawRequest {
    V2UserBuyHeroBox() : DrawRequest("api/User/ShopBoxHeroes/Select/{PlayerId}/{PayType}/{Id}?userKey={UserKey}", true) {}
};

struct V2PickUpBuy : DrawRequest {
    V2PickUpBuy() : DrawRequest("api/User/ShopBoxHeroes/Group/Select/{PlayerId}/{PayType}/{Id}?userKey={UserKey}", true) {}
};

struct V2UserBuyHighGradeBox : DrawRequest {
    V2UserBuyHighGradeBox() : DrawRequest("api/User/ShopBoxHeroes/HighGrade/Select/{PlayerId}/{PayType}/{Id}?userKey={UserKey}", false) {}
};

class V2UserBuyBox : public DrawRequest {
public:
    V2UserBuyBox() : DrawRequest("api/User/ShopBoxes/Select/{PlayerId}/{Id}/{ByAd}?userKey={UserKey}", false) {}

protected:
    // Gives the base class only the two values that the sender decides. IsAdvertise is reduced to
    // 0 or 1, so a 5 is sent as 1.
    std::string path(const ValueMap& parameters) const override
    {
        return V2HttpData::path(
            {{"Id", VMHelper::getInt(parameters, "Id")}, {"ByAd", int(VMHelper::getInt(parameters, "IsAdvertise") != 0)}});
    }
    int onParseResponseObject(const json::Value& object) override { return syncShopObject("SyncBuyBox", object); }
};

/// The drawn items are shown when the chest has opened.
class V2UserBuyMileage : public V2UserBuyBox {
protected:
    // Logs the opening only when BuyCount is 1 and TotalCount is 0; a BuyCount of 2 logs nothing.
    // The object is synced in both cases.
    int onParseResponseObject(const json::Value& object) override
    {
        if (json::getInt(object, "BuyCount") == 1 && json::getInt(object, "TotalCount") == 0) logDeed("act_market_shop_point_open");
        return V2UserBuyBox::onParseResponseObject(object);
    }

    // Replaces the handling in DrawRequest, so the items are neither synced nor created here; the
    // sender has to deal with the list.
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

// --- Contracts

class ContractRequest : public V2HttpData {
protected:
    ContractRequest(std::string_view path, std::string_view operation) : V2HttpData(Post, path), operation_(operation) {}

    int onParseResponseObject(const json::Value& object) override { return syncShopObject(operation_, object); }

    int onParseResponseList(const json::Value& list) override { return showRewardsWithBonuses(list); }

private:
    // Only a view, so the constructor needs text that outlives the request, such as the literals
    // passed below.
    std::string_view operation_;
};

class V2ContractBuy : public ContractRequest {
public:
    V2ContractBuy() : ContractRequest(kBuyByOrder, "SyncBuyData") {}

protected:
    // Adds the buy type that kBuyByOrder asks for, so that the sender needn't know it. The map is
    // copied because the parameters are const, and emplace leaves a BuyType that is already there
    // unchanged.
    std::string path(const ValueMap& parameters) const override
    {
        ValueMap complete = parameters;
        complete.emplace("BuyType", int(Shop::BuyType::Contract));
        return V2HttpData::path(complete);
    }
};

// Differs from the purchase only in its path, which takes no buy type or order, and in the
// operation that receives the object.
struct V2ContractCollect : ContractRequest {
    V2ContractCollect() : ContractRequest("api/User/Contractgifts/Do/{PlayerId}/{Id}?userKey={UserKey}", "SyncCollectData") {}
};

const RequestFamily family = {
    kind<V2ShopList>(V2Type::ShopNormalList),
    kind<V2ShopList>(V2Type::ShopSpecialList),
    kind<V2ShopList>(V2Type::ShopBoxList),
    kind<V2ShopList>(V2Type::ShopStoneHeroList),
    kind<V2ShopList>(V2Type::ShopBoxDetails),
    kind<V2ShopList>(V2Type::PickUpDataList),
    kind<V2ShopList>(V2Type::UserShopSpecialList),
    kind<V2ShopList>(V2Type::UserShopBoxList),
    kind<V2ShopList>(V2Type::UserShopStoneHeroList),
    kind<V2ShopList>(V2Type::ContractInfoList),
    kind<V2ShopList>(V2Type::ContractPartList),
    kind<V2ShopList>(V2Type::ContractUserDataList),
    kind<V2UserBuy>(V2Type::UserBuy),
    kind<V2DoUserBuyVIP>(V2Type::DoUserBuyVIP),
    kind<V2UserBuyHeroBox>(V2Type::UserBuyHeroBox),
    kind<V2PickUpBuy>(V2Type::PickUpBuy),
    kind<V2UserBuyHighGradeBox>(V2Type::UserBuyHighGradeBox),
    kind<V2UserBuyBox>(V2Type::UserBuyBox),
    kind<V2UserBuyMileage>(V2Type::UserBuyMileage),
    kind<V2ContractBuy>(V2Type::ContractBuy),
    kind<V2ContractCollect>(V2Type::ContractCollect),
};

}  // namespace

}  // namespace GameServer
