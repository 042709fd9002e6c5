#include "purchase/ads/AdvertiseDB.h"

#include "app/TimeManager.h"
#include "purchase/ads/AdController.h"

namespace DB {

using Struct::AdvertiseData;
namespace json = engine::json;

namespace {

constexpr Column<AdvertiseData> kColumns[] = {
    {"Id", &AdvertiseData::Id},
    {"AdvType", &AdvertiseData::AdvType},
    {"LimitTime", &AdvertiseData::LimitTime},
    {"RewardLimit", &AdvertiseData::RewardLimit},
    {"ItemId", &AdvertiseData::ItemId},
    {"ItemCategory", &AdvertiseData::ItemCategory},
    {"Quantity", &AdvertiseData::Quantity},
    {"Icon", &AdvertiseData::Icon},
    {"ProductIconRes", &AdvertiseData::ProductIconRes},
    {"PurchaseIconRes", &AdvertiseData::PurchaseIconRes},
    {"NameKr", &AdvertiseData::NameKr},
    {"Description", &AdvertiseData::Description},
    {"EventName", &AdvertiseData::EventName},
};

}  // namespace

AdvertiseDB::AdvertiseDB()
{
    add<Op::GetData>("GetAdvertiseData", &AdvertiseDB::find, "Id");
    add<Op::GetData>("GetAdvertiseDataByAdvType", &AdvertiseDB::findByType, "AdvType");
    addSyncEach("SyncUserAdvertiseList", &AdvertiseDB::syncViews);
}

void AdvertiseDB::clear()
{
    AdController::getInstance()->dailyReset();
    ads_.clear();
}

void AdvertiseDB::load(const TSqliteConnection& connection)
{
    ads_.load(connection, "SELECT * FROM tb_advertise_reward", kColumns);
    for (AdvertiseData& ad : ads_) AdController::getInstance()->addAdData(&ad);
}

void AdvertiseDB::syncViews(const json::Value& record)
{
    AdvertiseData* ad = findByType(json::getInt(record, "AdvType"));
    if (!ad) return;
    ad->TimeUpdate = TimeManager::getInstance()->getTimeStamp(json::getText(record, "TimeUpdate"));
    ad->RewardCount = json::getInt(record, "RewardCount");
    AdController::updateAdvertiseTime(ad);
}

}  // namespace DB
