/*
 * Four reads that refresh what the client knows of the player's entries in these modes. Three of
 * them only give V2SyncList an address and the SyncResController method that is to take the
 * answer. The league's request derives from V2HttpData directly and forwards its object to the
 * same controller itself. The table at the end ties each class to its V2Type.
 */
#include "net/V2Factory.h"
#include "net/V2SyncList.h"

using namespace engine;

/// The requests with which the resource sync reads the player's tickets and positions in the dungeons, the tower and the league.
namespace GameServer {

struct V2SyncTreasureDungeon : V2SyncList {
    V2SyncTreasureDungeon() : V2SyncList(Get, "api/User/dungeons/{PlayerId}", &SyncResController::responseTreasureDungeon) {}
};
struct V2SyncDailyDungeon : V2SyncList {
    V2SyncDailyDungeon()
        : V2SyncList(Get, "api/User/DungeonDailies/Now/{PlayerId}?userKey={UserKey}", &SyncResController::responseDailyDungeon)
    {
    }
};
struct V2SyncTower : V2SyncList {
    V2SyncTower() : V2SyncList(Post, "api/User/Dungeontowers/Check/{PlayerId}?userKey={UserKey}", &SyncResController::responseTower) {}
};

class V2SyncBattleLeague : public V2HttpData {
public:
    V2SyncBattleLeague() : V2HttpData(Get, "api/User/PvP/League/Events/{PlayerId}/{PvPType}?userKey={UserKey}") {}

protected:
    int onParseResponseObject(const json::Value& object) override
    {
        // An object without members never reaches the controller, but the request still ends with
        // 0, as after a forwarded one.
        if (json::hasMembers(object)) SyncResController::getInstance()->responseBattleLeague(object);
        return 0;
    }
};

namespace {

const RequestFamily family = {
    kind<V2SyncBattleLeague>(V2Type::SyncBattleLeague),
    kind<V2SyncTreasureDungeon>(V2Type::SyncTreasureDungeon),
    kind<V2SyncDailyDungeon>(V2Type::SyncDailyDungeon),
    kind<V2SyncTower>(V2Type::SyncTower),
};

}  // namespace

}  // namespace GameServer
