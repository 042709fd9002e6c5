/*
 * Holds the untyped links behind DelegateList. Each link pairs a delegate's address with a weak
 * reference to its life, and the list owns the links, so a turn from getTurns() expires when its
 * link is removed.
 */
#include "foundation/DelegateList.h"

#include <algorithm>

struct AnyDelegates::Link {
    void* delegate;
    std::weak_ptr<void> life;
};

Delegate::Delegate() : life_(std::make_shared<char>()) {}

void AnyDelegates::add(void* delegate, std::weak_ptr<void> life)
{
    // Dead links go first: a new delegate may have the address of a destroyed one, and would be
    // mistaken for a duplicate.
    std::erase_if(links_, [](const auto& link) { return link->life.expired(); });
    if (std::ranges::find(links_, delegate, &Link::delegate) != links_.end()) return;
    links_.push_back(std::make_shared<Link>(Link{delegate, std::move(life)}));
}

void AnyDelegates::remove(const void* delegate)
{
    std::erase_if(links_, [&](const auto& link) { return link->delegate == delegate; });
}

void AnyDelegates::clear() { links_.clear(); }

std::vector<AnyDelegates::Turn> AnyDelegates::getTurns() const { return {links_.begin(), links_.end()}; }

void* AnyDelegates::whoseIs(const Turn& turn)
{
    const auto link = turn.lock();
    return link && !link->life.expired() ? link->delegate : nullptr;
}
