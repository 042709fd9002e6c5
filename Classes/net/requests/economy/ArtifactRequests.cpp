/*
 * Loads the player's artifacts, raises their levels, buys slots and draws or exchanges artifacts.
 * Answers are written to the artifact table directly or through a named operation. Both draws
 * share a base that stores the artifact picked by the server; the first kind also updates the
 * relic stones from its list.
 */
#include "artifact/ArtifactDB.h"
#include "data/DataHelper.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

class V2Artifacts : public V2HttpData {
public:
    V2Artifacts() : V2HttpData(Get, "api/User/Artifacts/{PlayerId}") {}

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }

    int onParseResponseList(const json::Value& list) override
    {
        // The list of a failed answer must not reach syncAll, which takes the list as the whole
        // collection. The method returns 0 either way, as the result code already tells of the
        // failure.
        if (getResultCode() == 0) DB::table<DB::ArtifactDB>().syncAll(list);
        return 0;
    }
};

class V2ArtifactBuildUp : public V2HttpData {
public:
    V2ArtifactBuildUp() : V2HttpData(Post, "api/User/Artifacts/BuildUp/{PlayerId}/{Id}/{BuildUp}?userKey={UserKey}") {}

protected:
    std::string path(const ValueMap& parameters) const override
    {
        // The parameters are const, so the default goes into a copy. A caller that gives no
        // BuildUp asks for 1 level, and one that gives 10 gets 10 in the path.
        ValueMap withLevels = parameters;
        withLevels["BuildUp"] = VMHelper::getInt(parameters, "BuildUp", 1);
        return V2HttpData::path(withLevels);
    }
};

class V2ArtifactUpgrade : public V2HttpData {
public:
    V2ArtifactUpgrade() : V2HttpData(Post, "api/User/Artifacts/Upgrade/{PlayerId}/{Id}?userKey={UserKey}") {}
};

/// Buys the next slot; its number is the number of slots.
class V2ArtifactSlotBuy : public V2HttpData {
public:
    V2ArtifactSlotBuy() : V2HttpData(Post, "api/User/Artifacts/BuyList/{PlayerId}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override
    {
        // If the answer says ListNo 5, the player now has 5 slots. An object without members
        // leaves the count alone.
        if (json::hasMembers(object)) DB::table<DB::ArtifactDB>().setUserArtifactCount(json::getInt(object, "ListNo"));
        return 0;
    }
};

/// The answer contains an artifact chosen by the server.
class ArtifactDraw : public V2HttpData {
protected:
    explicit ArtifactDraw(std::string_view path) : V2HttpData(Post, path) {}

    int onParseResponseObject(const json::Value& object) override
    {
        // An answer without an artifact is valid: it gives 0 and nothing is stored.
        return json::hasMembers(object) ? syncObject(DB::UnitData::Artifact, "SyncItemData", object) : 0;
    }
};

class V2ArtifactSelect : public ArtifactDraw {
public:
    V2ArtifactSelect() : ArtifactDraw("api/User/Artifacts/Select/{PlayerId}?userKey={UserKey}") {}

protected:
    int onParseResponseList(const json::Value& list) override
    {
        // Uses the first entry that has an ItemStoneRelicId and stops there. From a list with some
        // other item, then relic 3 with quantity 20, the call is syncRelicStones(3, 20).
        for (const json::Value& stone : json::items(list)) {
            // IsObject has to be tested first, since HasMember may be called only on an object.
            if (!stone.IsObject() || !stone.HasMember("ItemStoneRelicId")) continue;
            DB::table<DB::ArtifactDB>().syncRelicStones(json::getInt(stone, "ItemStoneRelicId"), json::getInt(stone, "Quantity"));
            break;
        }
        return 0;
    }
};

class V2ArtifactChange : public ArtifactDraw {
public:
    V2ArtifactChange() : ArtifactDraw("api/User/Artifacts/Change/{PlayerId}/{ListNo}?userKey={UserKey}") {}
};

namespace {

const RequestFamily family = {
    kind<V2Artifacts>(V2Type::Artifacts),
    kind<V2ArtifactBuildUp>(V2Type::ArtifactBuildUp),
    kind<V2ArtifactUpgrade>(V2Type::ArtifactUpgrade),
    kind<V2ArtifactSlotBuy>(V2Type::ArtifactSlotBuy),
    kind<V2ArtifactSelect>(V2Type::ArtifactSelect),
    kind<V2ArtifactChange>(V2Type::ArtifactChange),
};

}  // namespace

}  // namespace GameServer
