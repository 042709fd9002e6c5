#pragma once

#include "server/Player.h"

/// Plays. Every fight begins and ends here, with the same two routes for all kinds. A feature defines what is special about its kind:
///
///     const PlayType tower(6, {.begin = enterFloor, .end = leaveFloor});
///
/// A player has at most one open play of each kind; a new one replaces it. A play gives its rewards once: ending it again only repeats
/// the answer.
namespace server {

struct Play {
    std::int64_t target;  ///< the zone, dungeon or level
    std::int64_t beginValue;
    std::int64_t endValue;
    std::int64_t begun;  ///< time
};

/// How a play went, as reported by the game. The game's counts are in the call's body.
struct Outcome {
    std::int64_t clear;  ///< 0 lost or left, 1 won, 2 cleared without a fight
    std::int64_t value;
};

class PlayType {
public:
    /// Both may refuse. The answer's object gets "Id" at the beginning of a play. At the end it gets the remaining tickets, and
    /// "PlayTarget" and "PlayResult" unless it already has them.
    struct Rules {
        std::function<void(Call&, const Play&)> begin;
        std::function<void(Call&, const Play&, const Outcome&)> end;
        /// Settles a play that was never ended, at the next login or when the next one begins. Without this function, such a play can
        /// still be ended after a login.
        std::function<void(Call&, const Play&)> cutOff = {};
    };

    PlayType(int type, Rules rules);
};

void settleCutOffPlays(Call& call);  ///< at the login

std::int64_t reported(const Call& call, std::string_view counter);  ///< a count that the game sends at the end; never below 0
void countKills(Call& call);                                        ///< counts the reported kills towards their goals

/// Gives the player the drops of a drop code, after that many tries. Equipment only drops while the bag has room.
void drawDrops(Call& call, std::int64_t dropCode, std::int64_t tries = 1);

}  // namespace server
