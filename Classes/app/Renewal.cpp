/*
 * Collects renewals from all source files, ordered by turn, and runs those that a new turn makes
 * due.
 */
#include "app/Renewal.h"

#include "net/V2ErlHttp.h"

#include <functional>
#include <map>
#include <vector>

namespace {

auto& renewals()
{
    // Created at the first use, because registrations run while globals are initialised, in no
    // fixed order between source files.
    static std::multimap<Turn, std::function<void(const Renewing&)>> renewals;
    return renewals;
}

}  // namespace

RenewAt::RenewAt(Turn turn, void (*renew)())
{
    renewals().emplace(turn, [renew](const Renewing&) { renew(); });
}

RenewAt::RenewAt(Turn turn, void (*renew)(const Renewing&)) { renewals().emplace(turn, renew); }

RenewAt::RenewAt(Turn turn, std::initializer_list<int> commands)
{
    // The empty callback exists to hold a copy of renewing until the request lets go of it.
    renewals().emplace(
        turn, [lists = std::vector(commands)](const Renewing& renewing) { GameServer::Cmd10Send::send10012(lists, [renewing](int) {}); });
}

void RenewAt::run(Turn longest, const Renewing& renewing)
{
    for (const auto& [turn, renew] : renewals()) {
        // A new Day runs the renewals for Minute, Hour and Day, but not Week.
        if (turn <= longest) renew(renewing);
    }
}
