/*
 * Holds the cartoon table in memory and registers named operations that read it or update it. The
 * rows come from the database, while their viewed flags come from sync records. When the highest
 * zone changes, the cartoons within reach that are still unviewed get a notice mark.
 */
#include "tutorial/story/CartoonDB.h"

#include "app/GameEvents.h"
#include "battle/stage/StageController.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"

namespace DB {

using Struct::CartoonData;

namespace {

constexpr Column<CartoonData> kColumns[] = {
    {"Id", &CartoonData::Id},
    {"ContentId", &CartoonData::ContentId},
    {"Zone", &CartoonData::Zone},
    {"Stage", &CartoonData::Stage},
    {"Cartoon", &CartoonData::Cartoon},
    {"CartoonText", &CartoonData::CartoonText},
    {"Description", &CartoonData::Description},
    {"BGMRes", &CartoonData::BGMRes},
};

}  // namespace

CartoonDB::CartoonDB()
{
    add<Op::GetData>("GetCartoonData", &CartoonDB::findByZone, "Zone");
    add<Op::GetList>("GetCartoonList", &CartoonDB::all);
    add<Op::GetCnt>("isCartoon", &CartoonDB::isLocked, "Zone");
    add<Op::SetData>("DB::Query::Cartoon::InitializeCartoon", &CartoonDB::markUnviewed, "Zone");
    add<Op::Sync>("SyncUserCartoon", &CartoonDB::syncViewed);
    addSyncEach("SyncUserCartoonList", &CartoonDB::syncViewed);
    zoneChanged_ = engine::Events::listen(
        event::kZoneChanged, [this](const engine::Payload&) { markUnviewed(StageController::getInstance()->getHighZoneNum()); });
}

void CartoonDB::load(const TSqliteConnection& connection)
{
    cartoons_.load(connection, "SELECT * FROM tb_scene_cartoon ORDER BY Id ASC", kColumns);
}

void CartoonDB::syncViewed(const engine::json::Value& record)
{
    // A record for an unknown cartoon is ignored, and a known one can only turn the flag on, not
    // off.
    if (Row* cartoon = cartoons_.findBy(&Row::ContentId, engine::json::getInt(record, "ContentCartoonId"))) cartoon->Viewed = true;
}

// With 5 as the highest zone, a cartoon of zone 5 gives 0 and one of zone 6 gives 1.
int CartoonDB::isLocked(int zone) { return !findByZone(zone) || StageController::getInstance()->getHighZoneNum() < zone; }

int CartoonDB::markUnviewed(int highestZone)
{
    for (const Row& cartoon : cartoons_) {
        // With highestZone 3, an unviewed cartoon of zone 3 is marked, but neither one of zone 4
        // nor a viewed one of zone 2.
        if (cartoon.Zone > highestZone || cartoon.Viewed) continue;
        for (const int id : {cartoon.ContentId, int(SubMenu::Cartoons), int(SideMenu::Setting)})
            UIMenuNoticeController::getInstance()->setNotice(id, true);
    }
    return 0;
}

}  // namespace DB
