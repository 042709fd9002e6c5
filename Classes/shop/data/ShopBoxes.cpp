#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "hero/model/HeroDB.h"
#include "hero/model/Heroes.h"
#include "items/data/RewardList.h"
#include "items/data/UserResourceManager.h"
#include "net/V2SM.h"
#include "shop/data/ShopDB.h"

/// Summon boxes: the ways to draw from them, their featured heroes and rates, and the result of the last draw.
namespace DB {

using namespace engine;
using GameServer::V2Type;

namespace {

using Draw = ShopDB::Draw;
using PickUp = ShopDB::PickUp;

constexpr int kAllRates = 100000;
constexpr int kRareGrade = 5;

constexpr Column<Draw> kDrawKeys[] = {
    {"BoxId", &Draw::BoxId},
    {"BoxType", &Draw::BoxType},
    {"GroupingId", &Draw::GroupingId},
    {"BuyLimit", &Draw::BuyLimit},
    {"BuyQuantity", &Draw::BuyQuantity},
    {"AdvertiseBuy", &Draw::AdvertiseBuy},
    {"ResetType", &Draw::ResetType},
    {"Exceptable", &Draw::Exceptable},
    {"MaxBonusCount", &Draw::MaxBonusCount},
    {"MaxBonusGroupingId", &Draw::MaxBonusGroupingId},
    {"BtnTextureType", &Draw::BtnTextureType},
    {"BtnDispPosType", &Draw::BtnDispPosType},
};

constexpr Column<PickUp> kPickUpKeys[] = {
    {"Id", &PickUp::Id},
    {"BoxId", &PickUp::BoxId},
    {"ListNo", &PickUp::ListNo},
    {"HeroId", &PickUp::HeroId},
    {"NextHeroId", &PickUp::NextHeroId},
    {"ResetType", &PickUp::ResetType},
    {"TimeUpdate", &PickUp::TimeUpdate},
};

void takeLooks(Draw& draw, const ShopDB::Box& box)
{
    draw.ProductIconRes = box.ProductIconRes;
    draw.PurchaseIconRes = box.PurchaseIconRes;
    draw.PurchaseName = box.PurchaseName;
    draw.Motion = box.Motion;
    draw.ScenePurchase = box.ScenePurchase;
    draw.Skin = box.Skin;
    draw.DetailsText = box.DetailsText;
    draw.BuyTypeCode = box.BuyTypeCode;
    draw.UIDispType = box.UIDispType;
}

void takeTerms(ShopDB::Box& box, const Draw& draw)
{
    box.Sorting = draw.Sorting;
    box.ContentType = draw.ContentType;
    box.BoxType = draw.BoxType;
    box.ResetType = draw.ResetType;
    box.MaxBonusCount = draw.MaxBonusCount;
    box.MaxBonusGroupingId = draw.MaxBonusGroupingId;
    box.BuyType = draw.BuyType;
}

/// Marks the hero's record, and returns whether this copy is the first.
bool meetHero(int heroId, const std::string& copies)
{
    auto* hero = heroes::find(heroId);
    if (!hero) return false;
    if (!hero->isOwned()) return !std::exchange(hero->IsNew, true);
    hero->DuplicateCount += VMHelper::stoi(copies);
    return false;
}

}  // namespace

void ShopDB::addBoxOperations()
{
    add<Op::GetData>("GetMileageBoxData", &ShopDB::getMileageBoxData, "ContentType");
    add<Op::GetData>("GetMileageShopBoxData", &ShopDB::getMileageShopBoxData, "ContentType");
    add<Op::GetData>("GetBoxTicketData", &ShopDB::getBoxTicketData, "BoxType");
    add<Op::GetList>("GetRewardBoxItemLlist", &ShopDB::getRewardBoxItemList);
    addSyncEach("SyncBoxList", &ShopDB::syncBox);
    add<Op::Sync>("SyncUserBoxList", &ShopDB::syncCounts<&ShopDB::syncUserBox>);
    add<Op::Sync>("SyncBuyBox", &ShopDB::syncBuyBox);
    for (const char* name : {"SyncBuyBoxItemList", "SyncUserBuyBoxHero", "SyncPickUpBuy"}) add<Op::Sync>(name, &ShopDB::syncBuyBoxItemList);
    add<Op::Sync>("DB::Query::Shop::SyncBuyMileageItemList", &ShopDB::syncBuyMileageItemList);

    add<Op::GetData>("GetPickUpData", &ShopDB::getPickUpData, "Id");
    add<Op::GetList>("GetPickUpDataList", &ShopDB::getPickUpDataList);
    add<Op::GetList>("GetPickUpListByBoxId", &ShopDB::getPickUpDataListByBoxId, "Id");
    add<Op::CallbackData>("DB::Query::Shop::ReloadPickUp", &ShopDB::callbackReloadPickUp, "Id");
    add<Op::Sync>("SyncPickUpDataList", &ShopDB::syncPickUpList);
    add<Op::Sync>("SyncBoxDetails", &ShopDB::syncBoxRateDetail);
    add<Op::GetList>("NormalBoxRateList", &ShopDB::getNormalBoxRateList);
    add<Op::GetList>("PickupBoxRateList", &ShopDB::getPickupBoxRateList);
    add<Op::GetList>("TicketBoxRateList", &ShopDB::getTicketBoxRateList);
}

Draw* ShopDB::getMileageShopBoxData(int contentType)
{
    const Box* box = getMileageBoxData(contentType);
    return box ? draws_.find(box->Id) : nullptr;
}

Struct::Shop::BoxTicketData* ShopDB::getBoxTicketData(int boxType)
{
    return tickets_.findBy(&Struct::Shop::BoxTicketData::ShopBoxType, boxType);
}

void ShopDB::syncBox(const json::Value& record)
{
    Draw fresh;
    fresh.Id = json::getInt(record, "Id");
    draws_.add(fresh);
    Draw& draw = *draws_.find(fresh.Id);
    readRecord<Draw>(record, kDrawKeys, draw);
    syncOffer(record, draw);
    if (const Box* box = boxes_.find(draw.BoxId)) takeLooks(draw, *box);
    if (Box* box = boxes_.find(draw.Id)) takeTerms(*box, draw);
}

void ShopDB::syncUserBox(const json::Value& record)
{
    syncBuyBox(record);
    const auto* time = TimeManager::getInstance();
    Box* box = boxes_.find(json::getInt(record, "BoxId"));
    if (box && time->isResetChecker(ResetType(box->ResetType), time->getTimeStamp(json::getText(record, "TimeUpdate")))) box->BuyCount = 0;
}

void ShopDB::syncBuyBox(const json::Value& record)
{
    const int boxId = json::getInt(record, "BoxId");
    if (Box* box = boxes_.find(boxId)) box->BuyCount = json::getInt(record, "BuyCount");

    const auto byAd = draws_.where([](const Draw& draw) { return draw.AdvertiseBuy > 0; });
    if (byAd.empty()) return;
    const auto own = std::ranges::find(byAd, boxId, &Draw::BoxId);
    (own == byAd.end() ? byAd.front() : *own)->AdvertiseUpdate = json::getText(record, "AdvertiseUpdate");
}

// --- The last draw

void ShopDB::syncBuyBoxItemList(const json::Value& list)
{
    drawn_.clear();
    for (const auto& entry : json::items(list)) {
        const auto reward = RewardList::read(entry);
        const auto* view = UserResourceManager::getInstance()->getItemViewData(reward.ItemCategory, reward.ItemId);
        if (view->Id == 0) continue;
        const bool isNew = reward.ItemCategory == ItemCategory::Hero && meetHero(reward.ItemId, reward.Quantity);
        drawn_.push_back({view->Id, view->ItemCategory, view->Grade, reward.Quantity, view->Icon, view->Name, isNew});
    }
}

std::vector<ShopDB::Drawn*> ShopDB::getRewardBoxItemList()
{
    std::vector<Drawn*> items;
    for (Drawn& item : drawn_) items.push_back(&item);
    return items;
}

// --- Featured heroes

PickUp* ShopDB::getPickUpData(int productId)
{
    const auto found = pickUps_.where([&](const PickUp& pickUp) { return pickUp.Products.contains(productId); });
    return found.empty() ? nullptr : found.front();
}

std::vector<PickUp*> ShopDB::getPickUpDataList() { return sortedBy(pickUps_.all(), &PickUp::Id, std::greater()); }

std::vector<PickUp*> ShopDB::getPickUpDataListByBoxId(int boxId)
{
    auto pickUps = getPickUpDataList();
    std::erase_if(pickUps, [&](const PickUp* pickUp) { return pickUp->BoxId != boxId; });
    return pickUps;
}

PickUp* ShopDB::currentPickUp(int boxId)
{
    const auto pickUps = getPickUpDataListByBoxId(boxId);
    return pickUps.empty() ? nullptr : pickUps.front();
}

void ShopDB::syncPickUpList(const json::Value& list)
{
    pickUps_.clear();
    for (const auto& record : json::items(list)) {
        PickUp pickUp;
        readRecord<PickUp>(record, kPickUpKeys, pickUp);
        pickUp.Box = boxes_.find(pickUp.BoxId);
        for (Draw& draw : draws_) {
            if (draw.BoxId == pickUp.BoxId) pickUp.Products[draw.Id] = &draw;
        }
        if (!pickUp.Box || pickUp.Products.empty()) continue;
        reloadPickupBoxRateList(pickUp.HeroId);
        if (!pickUps_.add(pickUp)) *pickUps_.find(pickUp.Id) = pickUp;
    }
}

void ShopDB::callbackReloadPickUp(int boxId, Callback<void(PickUp*)> done)
{
    const PickUp* before = currentPickUp(boxId);
    V2SM::getInstance()->send(V2Type::PickUpDataList, [this, boxId, heroBefore = before ? before->HeroId : 0, done](int) {
        const auto finish = [this, boxId, done](int) {
            PickUp* latest = currentPickUp(boxId);
            if (latest) reloadPickupBoxRateList(latest->HeroId);  // all boxes share one list
            done(latest);
        };
        const PickUp* pickUp = currentPickUp(boxId);
        const bool isKnown = !pickUp || (pickUp->HeroId == heroBefore && pickUpRates_.find(heroBefore));
        if (isKnown) return finish(0);
        V2SM::getInstance()->send(V2Type::ShopBoxDetails, finish);
    });
}

// --- Rates

void ShopDB::syncBoxRateDetail(const json::Value& list)
{
    const std::pair<decltype(normalRates_)*, const char*> lists[] = {
        {&normalRates_, "Box1Rate"}, {&pickUpRates_, "Box2Rate"}, {&ticketRates_, "Box3Rate"}};
    for (const auto& [rates, key] : lists) {
        rates->clear();
        for (const auto& record : json::items(list)) {
            const auto* hero = table<HeroDB>().getBasicData(json::getInt(record, "HeroId"));
            if (!hero || (hero->BasicGrade == kRareGrade && json::getInt(record, "Box1Rate") == 0)) continue;
            const int rate = json::getInt(record, key);
            rates->add({.HeroId = hero->Id, .Rate = rate, .Hero = hero, .ServerRate = rate});
        }
    }
}

/// The featured hero gets the rate that the others leave; the previous one returns to its own.
void ShopDB::reloadPickupBoxRateList(int featuredHero)
{
    int left = kAllRates;
    for (Rate& entry : pickUpRates_) {
        entry.Rate = entry.ServerRate;
        if (entry.HeroId != featuredHero) left -= entry.Rate;
    }
    if (Rate* featured = pickUpRates_.find(featuredHero)) featured->Rate = left;
}

}  // namespace DB
