#include "net/RequestOrder.h"

#include "app/FeatureCalls.h"

#include <algorithm>

namespace {

bool isChange(const ServerRequest& request) { return request.kind() == ServerRequest::Kind::Change; }

}  // namespace

RequestOrder* RequestOrder::getInstance()
{
    static auto* instance = new RequestOrder;  // never destroyed, because its requests must not be released after the engine
    return instance;
}

void RequestOrder::join(ServerRequest* request)
{
    places_.push_back({request});
    sendNext();
}

bool RequestOrder::leave(ServerRequest* request)
{
    const auto place = std::ranges::find(places_, request, [](const Place& each) { return each.request.get(); });
    if (place == places_.end()) return false;
    const bool wasOvertaken = place->isOvertaken;
    places_.erase(place);
    if (isChange(*request)) {
        for (Place& other : places_) other.isOvertaken |= other.isSent;
    }
    sendNext();
    return wasOvertaken;
}

void RequestOrder::sendAll()
{
    features::reportChanges();
    features::reportLeagueParties();
    for (Place& place : places_) {
        if (place.request->getRun() != places_.front().request->getRun()) return;  // a login ends the session of everything before it
        place.isSent |= isChange(*place.request);
        if (place.isSent) place.request->dispatch();
    }
}

bool RequestOrder::hasChange() const
{
    return std::ranges::any_of(places_, [](const Place& place) { return isChange(*place.request); });
}

void RequestOrder::letGo()
{
    // Drops the callbacks, because a late answer would reach the next login. Works on a copy, because a dropped callback may send a new
    // request.
    for (const Place& place : std::vector(places_)) place.request->setResponseCallback({});
    std::erase_if(places_, [](const Place& place) { return !isChange(*place.request); });
    for (Place& place : places_) place.isSent = false;  // it may have failed
    sendNext();
}

void RequestOrder::sendNext()
{
    for (Place& place : places_) {
        const bool goesAlone = isChange(*place.request);
        if (goesAlone && &place != &places_.front()) return;
        if (!std::exchange(place.isSent, true)) place.request->dispatch();
        if (goesAlone) return;
    }
}
