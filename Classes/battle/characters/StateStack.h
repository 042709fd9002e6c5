#pragma once

#include "battle/characters/CharCode.h"
#include "engine/core/Callback.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

namespace fsm {

struct state {
    CharCode name = CharCode::Null;
    std::vector<std::string> arguments = {};
};

struct transition {
    state previous, trigger, current;
};

/// A stack of states, with a reaction for each pair of a state and a trigger.
class stack {
public:
    using Reaction = engine::Callback<void(const std::vector<std::string>& arguments)>;

    void on(CharCode name, CharCode trigger, Reaction reaction) { reactions_[{name, trigger}] = std::move(reaction); }

    void set(const state& next);  ///< replaces the top one: Quit for the old state, Init for the new one
    void pop();                   ///< Quit for the top one, Back for the one below
    bool call(const state& from, const state& to) const;

    CharCode top() const { return states_.empty() ? CharCode::Null : states_.back().name; }
    const std::deque<transition>& log() const { return log_; }  ///< the last 50 that had a reaction

private:
    std::map<std::pair<CharCode, CharCode>, Reaction> reactions_;
    std::vector<state> states_{state()};
    mutable std::deque<transition> log_;
};

}  // namespace fsm
