/*
 * Stores the server's banners and selects those whose period includes the present moment. When the
 * hour turns and some banner has ended, the announcements are requested again, and syncBanner()
 * lets new records take the place of ended ones.
 */
#include "account/announcements/BannerDB.h"

#include "app/Renewal.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "net/V2ErlHttp.h"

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

constexpr int kAnnouncements = 10131;

const RenewAt nextRound(Turn::Hour, [](const Renewing& turn) {
    if (table<BannerDB>().hasEndedBanner()) GameServer::Cmd10Send::send10012(std::array{kAnnouncements}, [turn](int) {});
});

}  // namespace

// The begin belongs to the period and the end doesn't: from 100 to 200, a banner is active at 100
// and has ended at 200.
bool BannerData::isActive() const
{
    const auto* time = TimeManager::getInstance();
    return time->getTimeStamp(BeginTime) <= time->getTimeStamp() && !hasEnded();
}

bool BannerData::hasEnded() const
{
    const auto* time = TimeManager::getInstance();
    return time->getTimeStamp(EndTime) <= time->getTimeStamp();
}

BannerDB::BannerDB()
{
    add<Op::GetData>("GetBannerData", &BannerDB::find, "BannerId");
    add<Op::GetList>("GetBannerList", &BannerDB::getActiveBanners);
    addSyncEach("SyncBannerList", &BannerDB::syncBanner);
}

bool BannerDB::hasEndedBanner() { return !banners_.where(&BannerData::hasEnded).empty(); }

std::vector<BannerData*> BannerDB::getActiveBanners()
{
    // A higher BannerId counts as newer, whatever the begin times are.
    return sortedBy(banners_.where(&BannerData::isActive), &BannerData::BannerId, std::greater());
}

void BannerDB::syncBanner(const engine::json::Value& record)
{
    BannerData banner;
    readRecord(record, kMembers, banner);
    // A known banner is replaced only after its end. Until then, a record with the same BannerId
    // changes nothing, even if its texts or times differ.
    BannerData* known = banners_.find(banner.BannerId);
    if (!known) banners_.add(banner);
    if (known && known->hasEnded()) *known = banner;
}

}  // namespace DB
