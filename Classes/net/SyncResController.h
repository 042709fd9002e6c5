#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Json.h"
#include "net/V2Type.h"

#include <span>

/// What the resource sync can read again.
enum class ResType : int {
    Basic = 0,
    Goods = 1,
    HeroStones = 2,
    RelicStones = 3,
    Tickets = 4,
    BattleLeague = 6,
    TreasureDungeon = 7,
    DailyDungeon = 8,
    Tower = 9,
    All = 10,
};

/// Brings the player's currencies, item counts and dungeon states back in line with the game server.
/// Every callback runs once, whatever the result.
class SyncResController {
public:
    using Done = engine::Callback<void()>;

    static SyncResController* getInstance();

    void syncResource(ResType type, Done done = {});
    void syncResourceByV2Type(GameServer::V2Type answered, Done done = {});  ///< reads what a request of this kind has changed
    void syncAll(Done done = {});

    void syncBasic(Done done = {}) { syncResource(ResType::Basic, std::move(done)); }
    void syncGoods(Done done = {}) { syncResource(ResType::Goods, std::move(done)); }
    void syncStone(Done done = {}) { syncResource(ResType::HeroStones, std::move(done)); }
    void syncRelic(Done done = {}) { syncResource(ResType::RelicStones, std::move(done)); }
    void syncTicket(Done done = {}) { syncResource(ResType::Tickets, std::move(done)); }
    void syncBattleLeague(Done done = {}) { syncResource(ResType::BattleLeague, std::move(done)); }
    void syncTreasureDungeon(Done done = {}) { syncResource(ResType::TreasureDungeon, std::move(done)); }
    void syncDailyDungeon(Done done = {}) { syncResource(ResType::DailyDungeon, std::move(done)); }
    void syncTower(Done done = {}) { syncResource(ResType::Tower, std::move(done)); }

    // Handles the answers, and pushes of the same form.
    bool responseBasic(const engine::json::Value& object);  ///< false if it isn't a purse
    void responseGoods(const engine::json::Value& list);
    void responseStone(const engine::json::Value& list);
    void responseRelic(const engine::json::Value& list);
    void responseTicket(const engine::json::Value& list);
    void responseHero(const engine::json::Value& list);
    void responseTreasureDungeon(const engine::json::Value& value);
    void responseDailyDungeon(const engine::json::Value& value);
    void responseTower(const engine::json::Value& value);
    void responseBattleLeague(const engine::json::Value& value);

private:
    void syncInTurn(std::span<const ResType> types, Done done);
};
