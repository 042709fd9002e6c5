#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "purchase/ads/AdvertiseData.h"

namespace DB {

/// The kinds of rewarded ads, and when the player last watched each.
class AdvertiseDB : public UnitData {
public:
    static constexpr Type kType = Advertise;

    AdvertiseDB();
    void clear() override;

    Struct::AdvertiseData* find(int id) const { return ads_.find(id); }
    Struct::AdvertiseData* findByType(int adType) { return ads_.findBy(&Struct::AdvertiseData::AdvType, adType); }

private:
    void load(const TSqliteConnection& connection) override;
    void syncViews(const engine::json::Value& record);

    Rows<Struct::AdvertiseData> ads_;
};

}  // namespace DB
