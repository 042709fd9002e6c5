/*
 * Reads the player's holdings from the server, with a separate GET for each kind of item, and
 * hands the answers to SyncResController. The currencies come as a single object that goes
 * straight to responseBasic. The other requests only give V2SyncList a path and the controller's
 * method that takes the list.
 */
#include "net/Answers.h"
#include "net/V2Factory.h"
#include "net/V2SyncList.h"

using namespace engine;

/// The requests with which the resource sync reads how much the player owns.
namespace GameServer {

/// The currencies.
class V2SyncBasicRes : public V2HttpData {
public:
    V2SyncBasicRes() : V2HttpData(Get, "api/User/Infos/{PlayerId}?userKey={UserKey}") {}
    Kind kind() const override { return Kind::Snapshot; }

protected:
    // The second value is ignored: an answer counts as complete as soon as its object is a JSON
    // object.
    bool isComplete(const json::Value& object, const json::Value&) const override { return object.IsObject(); }
    int onParseResponseObject(const json::Value& object) override
    {
        // A false from the controller becomes -1, so values that it refuses make the request fail.
        return SyncResController::getInstance()->responseBasic(object) ? 0 : -1;
    }
};

struct V2SyncGoodsRes : V2SyncList {
    V2SyncGoodsRes() : V2SyncList(Get, "api/User/itemgoods/{PlayerId}", &SyncResController::responseGoods) {}
};
struct V2SyncRelicRes : V2SyncList {
    V2SyncRelicRes() : V2SyncList(Get, "api/User/ItemStoneRelics/{PlayerId}", &SyncResController::responseRelic) {}
};
struct V2SyncTicketRes : V2SyncList {
    V2SyncTicketRes() : V2SyncList(Get, "api/User/ItemTickets/{PlayerId}", &SyncResController::responseTicket) {}
};

/// The stones; for these, an empty list is a failure.
class V2SyncStoneRes : public V2SyncList {
public:
    V2SyncStoneRes() : V2SyncList(Get, "api/User/ItemStones/{PlayerId}", &SyncResController::responseStone) {}

protected:
    int onParseResponseObject(const json::Value& object) override { return checkObject(object); }
    // The empty list is caught before the base class sees it, so responseStone isn't reached with
    // nothing to store.
    int onParseResponseList(const json::Value& list) override { return list.Empty() ? -1 : V2SyncList::onParseResponseList(list); }
};

namespace {

const RequestFamily family = {
    kind<V2SyncBasicRes>(V2Type::SyncBasicRes), kind<V2SyncGoodsRes>(V2Type::SyncGoodsRes),   kind<V2SyncStoneRes>(V2Type::SyncStoneRes),
    kind<V2SyncRelicRes>(V2Type::SyncRelicRes), kind<V2SyncTicketRes>(V2Type::SyncTicketRes),
};

}  // namespace

}  // namespace GameServer
