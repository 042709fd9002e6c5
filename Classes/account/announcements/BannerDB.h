#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct BannerData {
    int Id = 0;
    int BannerId = 0;
    std::string ImageRes;
    std::string TextTitle;  ///< key in the system texts
    std::string TextBody;   ///< key in the system texts
    std::string BeginTime;
    std::string EndTime;
    std::string URL;  ///< may be empty

    bool isActive() const;  ///< right now
    bool hasEnded() const;
    bool operator==(const BannerData&) const = default;
};

}  // namespace Struct

/// The server's announcements, which arrive with the data after login.
class BannerDB : public UnitData {
public:
    static constexpr Type kType = Banner;

    BannerDB();
    void clear() override { banners_.clear(); }

    const Struct::BannerData* find(int bannerId) const { return banners_.find(bannerId); }
    std::vector<Struct::BannerData*> getActiveBanners();  ///< newest first
    bool hasEndedBanner();

private:
    void syncBanner(const engine::json::Value& record);

    Rows<Struct::BannerData, &Struct::BannerData::BannerId> banners_;
};

}  // namespace DB
