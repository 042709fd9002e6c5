#pragma once

#include "battle/stage/PlayMode.h"

namespace DB::Struct::Renew {
struct TreasureModeData;
}

/// The play sessions of the dungeons and the tower. They play the level that ModeDataManager holds as chosen; without one, or without
/// its price, the code is −1. A price comes back when the server refuses. "Clear" is 0 lost, 1 won, or kInstantClear.
namespace PlayMode {

using Treasure = DB::Struct::Renew::TreasureModeData;
using Bought = engine::Callback<void(const Treasure*)>;  ///< null: refused
inline constexpr int kInstantClear = 2;

void beginPlayDungeon(ModeType mode, int count, int endValue, Done done);  ///< boss and relic: pays for so many runs
void instanceDungeon(ModeType mode, int count, int endValue, Done done);
void endPlayDungeon(ModeType mode, int clear, float seconds, Done done);  ///< only an accepted win keeps the price
void exitPlayDungeon(ModeType mode, Done done);                           ///< leaves any dungeon, or the tower

void beginPlayTreasure(Done done);
void instanceTreasure(Done done);                            ///< as a perfect run, for rubies
void endPlayTreasure(int clear, float seconds, Done done);   ///< with the saved reward; then reads the player's level anew
void buyTicketTreasure(const Treasure* level, Bought done);  ///< who can't pay gets the level back as it is
void buyTicketTreasureAD(const Treasure* level, Bought done);

void beginPlayDaily(int beginValue, int endValue, Done done);
void endPlayDaily(int clear, float seconds, Done done);
void beginPlayTower(int levelId, int beginValue, int endValue, Done done);  ///< the id of the floor's row
void endPlayTower(int clear, float seconds, Done done);

float getFightSeconds();  ///< of the fight that has stopped: at least one, and 60 when nothing is known

void forceEndPlay(engine::Callback<void()> done);  ///< whatever the running scene plays, as lost

}  // namespace PlayMode
