#include "account/announcements/BannerDB.h"

#include "app/TimeManager.h"

namespace DB {

using Struct::BannerData;

namespace {

constexpr Column<BannerData> kMembers[] = {
    {"Id", &BannerData::Id},
    {"BannerId", &BannerData::BannerId},
    {"ImageRes", &BannerData::ImageRes},
    {"TextTitle", &BannerData::TextTitle},
    {"TextBody", &BannerData::TextBody},
    {"BeginTime", &BannerData::BeginTime},
    {"EndTime", &BannerData::EndTime},
    {"URL", &BannerData::URL},
};

}  // namespace

BannerDB::BannerDB()
{
    add<Op::GetData>("GetBannerData", &BannerDB::find, "BannerId");
    add<Op::GetList>("GetBannerList", &BannerDB::getActiveBanners);
    addSyncEach("SyncBannerList", &BannerDB::syncBanner);
}

std::vector<BannerData*> BannerDB::getActiveBanners()
{
    return sortedBy(banners_.where(&BannerData::isActive), &BannerData::BannerId, std::greater());
}

void BannerDB::syncBanner(const engine::json::Value& record)
{
    BannerData banner;
    readRecord(record, kMembers, banner);

    const auto* time = TimeManager::getInstance();
    const auto now = time->getTimeStamp();
    banner.isActive = time->getTimeStamp(banner.BeginTime) <= now && now < time->getTimeStamp(banner.EndTime);
    banners_.add(std::move(banner));
}

}  // namespace DB
