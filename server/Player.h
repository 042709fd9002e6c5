#pragma once

#include "server/Server.h"

/// What the routes of all features share: what players own, what things cost, and the server's calendar.
namespace server {

enum Category : int {
    Hero = 1011,
    HeroStone = 1017,
    Item = 3001,
    Package = 3002,
    FunctionBuff = 3012,
    Stone = 3013,
    Ticket = 3015,
    Goods = 3016,
    Equipment = 3021,
    RelicStone = 3042,
    Skin = 3051,
    Gold = 3992,
    Ruby = 3993,
    DungeonKey = 3994,
    LevelStone = 3995,
    AdPass = 3996,
    KCoin = 3997,
    Wood = 3998,
};

enum Refusal : int {
    NoInput = 2001,
    NoMatch = 2002,
    NoChange = 2004,
    NotEnough = 2006,
    OverLimit = 2007,
    AlreadyUsed = 2008,
    NotFinished = 2009,
    UnknownCall = 5001,
    SessionEnded = 10002,
    Blocked = 10003,
};

/// One entry of a reward list. Basic resources need no item.
Json reward(int category, std::int64_t item, double quantity);

/// Hands rewards to the player and lists them in the answer.
void give(Call& call, Json reward);

/// How much the player owns. Heroes and equipment have records of their own.
double owned(const Json& player, int category, std::int64_t item = 0);
void setOwned(Json& player, int category, std::int64_t item, double quantity);
const Json& ownedItems(const Json& player, int category);        ///< amounts by item

/// Takes the price, or refuses when the player hasn't enough.
bool pay(Call& call, int category, std::int64_t item, double quantity);

/// Currencies and counters, as the login and the resource sync tell them.
Json basicResources(const Json& player);

/// Large numbers travel as "1234567E+12" or as plain digits.
double amount(const Json& text);
std::string amountText(double amount);

/// "2021-03-04T05:06:07" by the server's clock, eight hours ahead of UTC.
std::string timeText(std::int64_t time);
bool isToday(const Call& call, std::int64_t time);

/// For all that needs the session's key: refuses without one, and refuses blocked players.
Handler signedIn(Handler handler);

/// What the game may ask for under a command's number. The answer after the login holds all of it.
class PlayerData {
public:
    PlayerData(int command, std::function<Json(Call&)> list);
};

}  // namespace server
