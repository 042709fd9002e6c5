#pragma once

#include "server/Player.h"

namespace server {

/// The tickets of one kind of play, which are refilled with each day. Extra ones cost the rows of tb_dungeon_extra_cost whose
/// "DungeonCode" is the play type, one after the other; the game is told those prices and buys by one route for all kinds.
class Tickets {
public:
    /// What a purchase answers is the record, unless the feature says more.
    Tickets(int playType, std::function<std::int64_t()> perDay, std::function<Json(Call&)> answer = {});

    std::int64_t left(Call& call) const { return today(call).numberAt("Left"); }
    void set(Call& call, std::int64_t count) const { today(call)["Left"] = count; }
    void spend(Call& call, std::int64_t begun) const;  ///< for a play that began then, perhaps before midnight; never below 0
    Json record(Call& call) const;                     ///< "EnterTime", "EnterTicket", and "ExtraCount" with the "FreeCount" in it

    void buy(Call& call, bool isFree) const;  ///< a free one counts towards the day's limit, and leaves the next one's price

private:
    const Json& priceOf(std::int64_t number) const;  ///< of an extra ticket, from 1; null beyond the day's limit
    Json& today(Call& call) const;

    int playType_;
    std::function<std::int64_t()> perDay_;
    std::function<Json(Call&)> answer_;
};

void tellTickets(Call& call, std::int64_t playType);  ///< adds the record to the answer's object, for a play that takes any

}  // namespace server
