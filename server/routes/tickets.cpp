#include "server/Tickets.h"

#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>

namespace server {
namespace {

std::map<std::int64_t, const Tickets*>& kinds()
{
    static std::map<std::int64_t, const Tickets*> known;
    return known;
}

const Tickets* ticketsOf(Call& call, std::int64_t playType)
{
    if (kinds().contains(playType)) return kinds().at(playType);
    call.refuse(NoMatch);
    return nullptr;
}

const PlayerData prices(10112, [](Call&) { return Json::list(contentRows("tb_dungeon_extra_cost")); });

const Route extra("POST api/Play/User/Extra/{player}/{type}", signedIn, [](Call& call) {
    if (const Tickets* tickets = ticketsOf(call, call.number("type"))) tickets->buy(call, false);
});

/// set_tickets,PLAYTYPE,COUNT
const StaffCommand setTickets("set_tickets", {10044, 10086}, [](Call& call, const Words& words) {
    if (const Tickets* tickets = ticketsOf(call, words.number(0))) tickets->set(call, std::max<std::int64_t>(words.number(1), 0));
});

}  // namespace

Tickets::Tickets(int playType, std::function<std::int64_t()> perDay, std::function<Json(Call&)> answer)
    : playType_(playType), perDay_(std::move(perDay)), answer_(std::move(answer))
{
    kinds()[playType] = this;
}

Json& Tickets::today(Call& call) const
{
    Json& pool = call.player["Tickets"][playType_];
    if (pool.isNull() || !isToday(call, pool.numberAt("Filled")))
        pool = {{"Filled", call.now()}, {"Left", std::max(pool.numberAt("Left"), perDay_())}, {"Bought", 0}};
    return pool;
}

/// A play that began yesterday costs none of today's tickets, unless more are left than a new day gives.
void Tickets::spend(Call& call, std::int64_t begun) const
{
    if (isToday(call, begun) || left(call) > perDay_()) set(call, std::max<std::int64_t>(left(call) - 1, 0));
}

Json Tickets::record(Call& call) const
{
    const Json& pool = today(call);
    const std::int64_t free = pool.numberAt("Free");
    return {{"EnterTime", timeText(pool.numberAt("Filled"))},
            {"EnterTicket", pool.get("Left")},
            {"ExtraCount", pool.numberAt("Bought") + free},
            {"FreeCount", free}};
}

const Json& Tickets::priceOf(std::int64_t number) const
{
    static const Json none;
    const auto& rows = contentRows("tb_dungeon_extra_cost");
    const auto price = std::ranges::find_if(
        rows, [&](const Json& row) { return row.numberAt("DungeonCode") == playType_ && row.numberAt("ExtraCount") == number; });
    return price == rows.end() ? none : *price;
}

void Tickets::buy(Call& call, bool isFree) const
{
    const std::int64_t bought = today(call).numberAt("Bought"), free = today(call).numberAt("Free");
    if (priceOf(bought + free + 1).isNull()) return call.refuse(OverLimit);
    const Json& price = priceOf(bought + 1);
    if (!isFree && !pay(call, int(price.numberAt("ItemCategory")), price.numberAt("ItemId"), price.get("Quantity").real())) return;

    today(call)[isFree ? "Free" : "Bought"] = (isFree ? free : bought) + 1;
    set(call, left(call) + 1);
    call.object = answer_ ? answer_(call) : record(call);
}

void tellTickets(Call& call, std::int64_t playType)
{
    if (!kinds().contains(playType)) return;
    const Json record = kinds().at(playType)->record(call);
    for (const auto& [name, value] : record.members()) call.object[name] = value;
}

}  // namespace server
