/*
 * Reads the treasure dungeons' state and changes it, with the results kept in the Mode data of
 * FindData. Reading requests derive from TreasureList, which syncs the answer's list; changing
 * ones derive from TreasureAction, which syncs its object. A concrete request therefore consists
 * of little more than a path and the name of the operation that takes the answer.
 */
#include "data/FindData.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

/// The treasure dungeons between their runs: tickets, levels, the deal and the pick.
namespace GameServer {

/// Passes the answer's object or list to the dungeons' table.
class TreasureRequest : public V2HttpData {
protected:
    TreasureRequest(Method method, std::string_view path, std::string_view operation) : V2HttpData(method, path), operation_(operation) {}

    // A view without a copy: the text must live as long as the request, which the literals below
    // do.
    std::string_view operation_;
};

class TreasureList : public TreasureRequest {
protected:
    TreasureList(std::string_view path, std::string_view operation) : TreasureRequest(Get, path, operation) {}
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    // An empty list is a success that leaves the stored data untouched.
    int onParseResponseList(const json::Value& list) override
    {
        return list.Empty() ? 0 : FindData::syncData(DB::UnitData::Mode, operation_, list);
    }
};

// Posts a change and takes the new state from the answer's object, so the stored data follows the
// server's reply rather than a local calculation.
class TreasureAction : public TreasureRequest {
protected:
    TreasureAction(std::string_view path, std::string_view operation) : TreasureRequest(Post, path, operation) {}
    int onParseResponseObject(const json::Value& object) override { return syncObject(DB::UnitData::Mode, operation_, object); }
};

struct V2UserTreasureList : TreasureList {
    V2UserTreasureList() : TreasureList("api/User/dungeons/{PlayerId}", "RenewSyncUserTreasureList") {}
    // Accepts whatever object comes with the list, where the other lists let checkObject decide.
    int onParseResponseObject(const json::Value&) override { return 0; }
};
struct V2UserTreasureLevelList : TreasureList {
    V2UserTreasureLevelList() : TreasureList("api/User/dungeonlevels/{PlayerId}", "RenewSyncUserTreasureLevelList") {}
};
// Reads the levels of the one dungeon given by DungeonCode, and syncs them with an operation of
// its own instead of the one for the whole list.
struct V2UserTreasureLevelData : TreasureList {
    V2UserTreasureLevelData()
        : TreasureList("api/User/dungeonlevels/{PlayerId}/{DungeonCode}?userKey={UserKey}", "RenewSyncUserTreasureLevelData")
    {
    }
};

struct V2DungeonTreasureCheckTicket : TreasureAction {
    V2DungeonTreasureCheckTicket() : TreasureAction("api/User/dungeons/Check/{PlayerId}?userKey={UserKey}", "RenewSyncUserTicket") {}
};

// All four dungeons share their tickets, which are bought for the first one.
struct V2DungeonTreasureBuyExtra : TreasureAction {
    // The target is fixed in the path, so the sender only chooses the PlayType. The answer goes to
    // the same operation as the ticket check.
    V2DungeonTreasureBuyExtra()
        : TreasureAction("api/Play/User/Extra/{PlayerId}/{PlayType}?userKey={UserKey}&playTarget=24000101", "RenewSyncUserTicket")
    {
    }
};
// The same purchase by way of an advertisement; only the path differs.
struct V2DungeonTreasureBuyExtraAD : TreasureAction {
    V2DungeonTreasureBuyExtraAD()
        : TreasureAction("api/Play/User/Extra/Ad/{PlayerId}/{PlayType}?userKey={UserKey}&playTarget=24000101", "RenewSyncUserTicket")
    {
    }
};

struct V2DungeonTreasureSelect : TreasureAction {
    V2DungeonTreasureSelect()
        : TreasureAction("api/User/Dungeons/Select/{PlayerId}/{DungeonCode}?userKey={UserKey}", "RenewSyncSelectTreasure")
    {
    }
};
// Its path has no DungeonCode, unlike the single selection, and the answer has its own operation.
struct V2DungeonTreasureSelectGroup : TreasureAction {
    V2DungeonTreasureSelectGroup()
        : TreasureAction("api/User/Dungeons/GroupSelect/{PlayerId}?userKey={UserKey}", "RenewSyncSelectGroupTreasure")
    {
    }
};

namespace {

const RequestFamily family = {
    kind<V2UserTreasureList>(V2Type::UserTreasureList),
    kind<V2UserTreasureLevelList>(V2Type::UserTreasureLevelList),
    kind<V2UserTreasureLevelData>(V2Type::UserTreasureLevelData),
    kind<V2DungeonTreasureCheckTicket>(V2Type::DungeonTreasureCheckTicket),
    kind<V2DungeonTreasureBuyExtra>(V2Type::DungeonTreasureBuyExtra),
    kind<V2DungeonTreasureBuyExtraAD>(V2Type::DungeonTreasureBuyExtraAD),
    kind<V2DungeonTreasureSelect>(V2Type::DungeonTreasureSelect),
    kind<V2DungeonTreasureSelectGroup>(V2Type::DungeonTreasureSelectGroup),
};

}  // namespace

}  // namespace GameServer
