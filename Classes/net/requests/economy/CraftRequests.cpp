/*
 * Crafts equipment, one piece or several at a time. Both requests differ only in their path; the
 * shared base stores the blacksmith's state, creates the pieces, counts them towards a goal and
 * tells the listeners.
 */
#include "engine/scene/Events.h"
#include "events/missions/Goals.h"
#include "items/data/ItemCreator.h"
#include "net/Answers.h"
#include "net/V2Factory.h"

using namespace engine;

namespace GameServer {

/// The answer's object has the blacksmith's new level, its list the pieces. They are granted here, because the smithy shows them itself.
class CraftRequest : public V2Claim {
protected:
    using V2Claim::V2Claim;

    int onParseResponseObject(const json::Value& object) override { return syncObject(DB::UnitData::Craft, "SyncData", object); }

    int onParseResponseList(const json::Value& list) override
    {
        // Without pieces there is nothing to create, so neither the goal nor the event is
        // triggered.
        if (list.Empty()) return 0;
        // The result is kept until the end: creation, goal and event follow in any case, and the
        // caller still learns how the storing went.
        const int result = syncList(DB::UnitData::Craft, "SyncListCreateItems", list);
        ItemCreator::createItemByJsonArr(list);
        // Each entry of the list counts as one piece, so a list of 10 adds 10 to the goal.
        reportGoal(GoalType::ItemsCrafted, int(list.Size()));
        Events::send("CraftCreate");
        return result;
    }
};

class V2CraftSelect : public CraftRequest {
public:
    V2CraftSelect() : CraftRequest(Post, "api/User/ShopBoxesCraft/Select/{PlayerId}/{CraftType}/{PayBuy}/{ItemId}?userKey={UserKey}") {}
};

class V2CraftSelectMultiple : public CraftRequest {
public:
    // BuyCount is the one parameter that the single request doesn't have.
    V2CraftSelectMultiple()
        : CraftRequest(Post, "api/User/ShopBoxesCraft/Group/{PlayerId}/{CraftType}/{PayBuy}/{ItemId}/{BuyCount}?userKey={UserKey}")
    {
    }
};

namespace {

const RequestFamily family = {
    kind<V2CraftSelect>(V2Type::CraftSelect),
    kind<V2CraftSelectMultiple>(V2Type::CraftSelectMultiple),
};

}  // namespace

}  // namespace GameServer
