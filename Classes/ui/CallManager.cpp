/*
 * Keeps a list of waiting objects, each under a numbered ticket, and strikes an entry off when its
 * answer arrives or its object leaves.
 */
#include "ui/CallManager.h"

#include <algorithm>

CallManager* CallManager::getInstance()
{
    static CallManager instance;
    return &instance;
}

// The ticket counter goes on: answers to old tickets may still be on their way.
void CallManager::deleteInstance() { getInstance()->init(); }

CallManager::Ticket CallManager::addCall(const void* object)
{
    const auto known = std::ranges::find(calls_, object, &Call::object);
    if (known != calls_.end()) return known->ticket;
    // The counter is raised first, so tickets start at 1 and 0 is never given out.
    calls_.push_back({object, Ticket(++ticketsGiven_)});
    return calls_.back().ticket;
}

bool CallManager::call(Ticket ticket)
{
    // Erasing is also the test: a ticket already answered or removed erases nothing and gives
    // false.
    return std::erase_if(calls_, [ticket](const Call& call) { return call.ticket == ticket; }) > 0;
}

void CallManager::removeCall(const void* object)
{
    std::erase_if(calls_, [object](const Call& call) { return call.object == object; });
}
