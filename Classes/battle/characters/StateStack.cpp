/*
 * Looks up a reaction for each pair of state name and trigger name; a pair without one is skipped
 * silently and stays out of the log.
 */
#include "battle/characters/StateStack.h"

namespace fsm {

void stack::set(const state& next)
{
    if (!states_.empty()) {
        // The old state is still on top while its Quit reaction runs, so top() names it there.
        call(states_.back(), {CharCode::Quit});
        states_.pop_back();
    }
    states_.push_back(next);
    call(next, {CharCode::Init});
}

void stack::pop()
{
    if (states_.empty()) return;
    call(states_.back(), {CharCode::Quit});
    states_.pop_back();
    if (!states_.empty()) call(states_.back(), {CharCode::Back});
}

bool stack::call(const state& from, const state& to) const
{
    constexpr std::size_t kLogLength = 50;
    const auto reaction = reactions_.find({from.name, to.name});
    if (reaction == reactions_.end()) return false;
    log_.push_back({from, {}, to});
    if (log_.size() > kLogLength) log_.pop_front();
    reaction->second(to.arguments);
    return true;
}

}  // namespace fsm
