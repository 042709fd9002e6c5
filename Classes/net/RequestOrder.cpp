#include "net/RequestOrder.h"

#include <algorithm>

RequestOrder* RequestOrder::getInstance()
{
    static auto* instance = new RequestOrder;  // what it holds must not be released after the engine has gone
    return instance;
}

void RequestOrder::join(ServerRequest* request)
{
    places_.push_back({request});
    sendNext();
}

void RequestOrder::leave(ServerRequest* request)
{
    if (std::erase_if(places_, [&](const Place& place) { return place.request == request; })) sendNext();
}

void RequestOrder::sendAll()
{
    for (Place& place : places_) {
        place.isSent = true;
        place.request->dispatch();
    }
}

bool RequestOrder::hasChange() const
{
    // Of two that bring the state as it is then, neither makes the other old.
    return std::ranges::any_of(places_, [](const Place& place) { return place.request->isChange() && !place.request->isSnapshot(); });
}

void RequestOrder::clear()
{
    const auto forgotten = std::exchange(places_, {});  // those who waited for them may ask anew when they go
}

void RequestOrder::sendNext()
{
    for (Place& place : places_) {
        const bool isChange = place.request->isChange();
        if (isChange && &place != &places_.front()) return;
        if (!std::exchange(place.isSent, true)) place.request->dispatch();
        if (isChange) return;
    }
}
