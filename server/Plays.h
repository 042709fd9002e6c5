#pragma once

#include "server/Player.h"

/// Plays: every fight is begun and ended here. The two routes are the same for all; a feature adds what its kind of play means:
///
///     const PlayType tower(6, {.begin = enterFloor, .end = leaveFloor});
///
/// A player has at most one open play of each kind, and a new one takes its place. A play is paid once: ending it again only
/// repeats the answer.
namespace server {

struct Play {
    std::int64_t target;  ///< the zone, dungeon or level
    std::int64_t beginValue;
    std::int64_t endValue;
    std::int64_t begun;  ///< when
};

/// How a play went, by the game's word. What it has counted is the call's body.
struct Outcome {
    std::int64_t clear;  ///< 0 lost or left, 1 won, 2 cleared at once
    std::int64_t value;
};

class PlayType {
public:
    /// Both may refuse. The answer's object gets "Id" at the begin; at the end "PlayTarget" and "PlayResult", unless it has them,
    /// and what is left of the play's tickets.
    struct Rules {
        std::function<void(Call&, const Play&)> begin;
        std::function<void(Call&, const Play&, const Outcome&)> end;
        /// Settles a play that was never ended, at the next login or begin. Without it such a play may still be ended after a login.
        std::function<void(Call&, const Play&)> cutOff = {};
    };

    PlayType(int type, Rules rules);
};

void settleCutOffPlays(Call& call);  ///< at the login

std::int64_t reported(const Call& call, std::string_view counter);  ///< a count of the end's body; never below 0
void countKills(Call& call);                                        ///< the reported ones, towards their goals

/// Gives what the rows of a drop code yield in so many tries. Equipment drops only while the bag has room.
void drawDrops(Call& call, std::int64_t dropCode, std::int64_t tries = 1);

}  // namespace server
