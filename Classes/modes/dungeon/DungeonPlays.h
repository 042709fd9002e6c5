#pragma once

#include "battle/stage/PlayMode.h"

namespace DB::Struct::Renew {
struct TreasureModeData;
}

/// The play sessions of the dungeons and the tower. They play the level chosen in ModeDataManager. The code is −1 if there is none or
/// the player can't pay for it. A refusal gives the price back. "Clear" is 0 for a loss, 1 for a win, or kInstantClear.
namespace PlayMode {

using Treasure = DB::Struct::Renew::TreasureModeData;
using Bought = engine::Callback<void(const Treasure*)>;  ///< null after a refusal
inline constexpr int kInstantClear = 2;

void beginPlayDungeon(ModeType mode, int count, int endValue, Done done);  ///< boss and relic: pays for `count` runs
void instanceDungeon(ModeType mode, int count, int endValue, Done done);
void endPlayDungeon(ModeType mode, int clear, float seconds, Done done);  ///< gives the price back unless a win was accepted
void exitPlayDungeon(ModeType mode, Done done);                           ///< leaves any dungeon or the tower

void beginPlayTreasure(Done done);
void instanceTreasure(Done done);                            ///< counts as a perfect run, for rubies
void endPlayTreasure(int clear, float seconds, Done done);   ///< with the saved reward; then fetches the player's level again
void buyTicketTreasure(const Treasure* level, Bought done);  ///< calls back with the unchanged level if the player can't pay
void buyTicketTreasureAD(const Treasure* level, Bought done);

void beginPlayDaily(int beginValue, int endValue, Done done);
void endPlayDaily(int clear, float seconds, Done done);
void beginPlayTower(int levelId, int beginValue, int endValue, Done done);  ///< takes the id of the floor's row
void endPlayTower(int clear, float seconds, Done done);

float getFightSeconds();  ///< of the last fight: at least 1, or 60 if unknown

void forceEndPlay(engine::Callback<void()> done);  ///< ends whatever is being played as a loss

}  // namespace PlayMode
