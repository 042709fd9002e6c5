#include "ui/CallManager.h"

#include <algorithm>

CallManager* CallManager::getInstance()
{
    static CallManager instance;
    return &instance;
}

// The count of tickets goes on: answers to the old ones may still be under way.
void CallManager::deleteInstance() { getInstance()->init(); }

CallManager::Ticket CallManager::addCall(const void* object)
{
    const auto known = std::ranges::find(calls_, object, &Call::object);
    if (known != calls_.end()) return known->ticket;
    calls_.push_back({object, Ticket(++ticketsGiven_)});
    return calls_.back().ticket;
}

bool CallManager::call(Ticket ticket)
{
    return std::erase_if(calls_, [ticket](const Call& call) { return call.ticket == ticket; }) > 0;
}

void CallManager::removeCall(const void* object)
{
    std::erase_if(calls_, [object](const Call& call) { return call.object == object; });
}
