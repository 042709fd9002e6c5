#pragma once

#include "server/Player.h"

namespace server {

/// The tickets of one kind of play, which are refilled every day. The prices of extra ones are the rows of tb_dungeon_extra_cost whose
/// "DungeonCode" is the play type, one after the other. The game gets these prices, and buys all kinds with the same route.
class Tickets {
public:
    /// A purchase is answered with the record, or with `answer`.
    Tickets(int playType, std::function<std::int64_t()> perDay, std::function<Json(Call&)> answer = {});

    std::int64_t left(Call& call) const { return today(call).numberAt("Left"); }
    void set(Call& call, std::int64_t count) const { today(call)["Left"] = count; }
    void spend(Call& call, std::int64_t begun) const;  ///< for a play that began at that time, perhaps before midnight; never below 0
    Json record(Call& call) const;                     ///< "EnterTime", "EnterTicket", and "ExtraCount", which includes "FreeCount"

    void buy(Call& call, bool isFree) const;  ///< free ones count towards the day's limit, but don't raise the price of the next one

private:
    const Json& priceOf(std::int64_t number) const;  ///< of an extra ticket, counted from 1; null above the day's limit
    Json& today(Call& call) const;

    int playType_;
    std::function<std::int64_t()> perDay_;
    std::function<Json(Call&)> answer_;
};

void tellTickets(Call& call, std::int64_t playType);  ///< adds the record to the answer's object, if that kind of play has tickets

}  // namespace server
