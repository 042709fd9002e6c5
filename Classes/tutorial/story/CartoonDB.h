#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "engine/scene/Events.h"

namespace DB {

namespace Struct {

struct CartoonData {
    int Id = 0;         ///< number in the story
    int ContentId = 0;  ///< for its mark and for the server
    int Zone = 0;       ///< the zone that unlocks it
    int Stage = 0;
    std::string Cartoon;      ///< the skeleton's folder
    std::string CartoonText;  ///< the table of its texts
    std::string Description;  ///< key of the title
    std::string BGMRes;

    bool Viewed = false;
};

}  // namespace Struct

/// The cartoons of the story, one for a zone, and which of them the player has seen.
class CartoonDB : public UnitData {
public:
    using Row = Struct::CartoonData;

    static constexpr Type kType = Cartoon;

    CartoonDB();
    void clear() override { cartoons_.clear(); }

    Row* findByZone(int zone) { return cartoons_.findBy(&Row::Zone, zone); }
    std::vector<Row*> all() { return sortedBy(cartoons_.all(), &Row::Id); }
    int isLocked(int zone);             ///< also 1 for a zone without a cartoon
    int markUnviewed(int highestZone);  ///< also runs whenever a zone is unlocked

private:
    void load(const TSqliteConnection& connection) override;
    void syncViewed(const engine::json::Value& record);

    Rows<Row> cartoons_;
    engine::Subscription zoneChanged_;
};

}  // namespace DB
