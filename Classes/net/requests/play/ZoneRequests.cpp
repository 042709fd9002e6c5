/*
 * Reads which zones the player has reached, and sends the few actions that belong to a zone. Three
 * of the requests sync their answer into the stage mode's data, each under an operation of its
 * own. The move check and the auto switch define no handler, so the base class deals with their
 * answers. The zone reward is left to its sender.
 */
#include "data/FindData.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

/// The player's way through the zones.
namespace GameServer {

struct V2UserZone : V2HttpData {
    V2UserZone() : V2HttpData(Get, "api/User/Zones/{PlayerId}?userKey={UserKey}") {}
    // The zones themselves come as a list; if an object comes instead, checkObject decides the
    // result.
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    int onParseResponseList(const json::Value& list) override { return syncList(DB::UnitData::StageMode, "SyncUserZoneList", list); }
};

struct V2UserLastZone : V2HttpData {
    V2UserLastZone() : V2HttpData(Get, "api/play/zones/last/{PlayerId}") {}
    int onParseResponseObject(const json::Value& object) override
    {
        return FindData::syncData(DB::UnitData::StageMode, "SyncUserLastZoneData", object);
    }
};

// Close to the request above, but this one posts with the user key, and its object goes to
// SyncUserZoneData and not to SyncUserLastZoneData.
struct V2UserLatestZone : V2HttpData {
    V2UserLatestZone() : V2HttpData(Post, "api/User/Zones/Latest/{PlayerId}?userKey={UserKey}") {}
    int onParseResponseObject(const json::Value& object) override
    {
        return FindData::syncData(DB::UnitData::StageMode, "SyncUserZoneData", object);
    }
};

// Nothing from this answer is written to the zone data here.
struct V2CheckMoveZone : V2HttpData {
    V2CheckMoveZone() : V2HttpData(Get, "api/User/zones/Num/{PlayerId}/{ZoneNumber}?userKey={UserKey}") {}
};

struct V2SetAutoStage : V2HttpData {
    V2SetAutoStage() : V2HttpData(Post, "api/User/Zones/Auto/{PlayerId}/{Auto}?userKey={UserKey}") {}
};

struct V2GetRewardZoneClear : V2HttpData {
    V2GetRewardZoneClear() : V2HttpData(Post, "api/User/Zones/Reward/{PlayerId}/{ZoneId}/{IsAdvertise}?userKey={UserKey}") {}
    // The list isn't synced, so the sender has to handle the rewards.
    int onParseResponseList(const json::Value& list) override { return leaveToSender(list); }
};

namespace {

const RequestFamily family = {
    kind<V2UserZone>(V2Type::UserZone),
    kind<V2UserLastZone>(V2Type::UserLastZone),
    kind<V2UserLatestZone>(V2Type::UserLatestZone),
    kind<V2CheckMoveZone>(V2Type::CheckMoveZone),
    kind<V2SetAutoStage>(V2Type::SetAutoStage),
    kind<V2GetRewardZoneClear>(V2Type::GetRewardZoneClear),
};

}  // namespace

}  // namespace GameServer
