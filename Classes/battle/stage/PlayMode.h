#pragma once

#include "engine/core/Value.h"
#include "modes/ModeType.h"
#include "net/ServerAnswer.h"

#include <cstdint>

namespace DB::Struct::Renew {
struct TreasureModeData;
}

/// The kinds of play that the server knows.
enum class PlayType : std::int16_t { Stage = 1, Treasure = 2, Boss = 3, Daily = 4, Tower = 6 };

/// Play sessions: tells the server that a play begins or ends.
class PlayMode {
public:
    using Done = AnswerCallback;  ///< −1 for a play that has no such request

    static ModeType getModeType();  ///< of the running scene
    static PlayType getPlayTypeByModeType(ModeType mode);

    // "PlayType" chooses the request, which gets all the parameters.
    static void beginPlay(const engine::ValueMap& parameters, Done done);
    static void endPlay(const engine::ValueMap& parameters, Done done);

    /// With what the stage has counted; 0 at once when no stage play is open. `noClear` is for what an earlier run of the game
    /// has left open: it also sends once more an end that was never answered.
    static void endPlayStage(Done done, bool noClear = false);

    // The other modes (modes/dungeon/DungeonPlays.cpp) play the level that ModeDataManager holds as chosen; without one, or without
    // its price, the code is −1. A price comes back when the server refuses. "Clear" is 0 lost, 1 won, or kInstantClear.
    using Treasure = DB::Struct::Renew::TreasureModeData;
    using Bought = engine::Callback<void(const Treasure*)>;  ///< null: refused
    static constexpr int kInstantClear = 2;

    static void beginPlayDungeon(ModeType mode, int count, int endValue, Done done);  ///< boss and relic: pays for so many runs
    static void instanceDungeon(ModeType mode, int count, int endValue, Done done);
    static void endPlayDungeon(ModeType mode, int clear, float seconds, Done done);  ///< only an accepted win keeps the price
    static void exitPlayDungeon(ModeType mode, Done done);                           ///< leaves any dungeon, or the tower

    static void beginPlayTreasure(Done done);
    static void instanceTreasure(Done done);                            ///< as a perfect run, for rubies
    static void endPlayTreasure(int clear, float seconds, Done done);   ///< with the saved reward; then reads the player's level anew
    static void buyTicketTreasure(const Treasure* level, Bought done);  ///< who can't pay gets the level back as it is
    static void buyTicketTreasureAD(const Treasure* level, Bought done);

    static void beginPlayDaily(int beginValue, int endValue, Done done);
    static void endPlayDaily(int clear, float seconds, Done done);
    static void beginPlayTower(int levelId, int beginValue, int endValue, Done done);  ///< the id of the floor's row
    static void endPlayTower(int clear, float seconds, Done done);

    static void forceEndPlay(engine::Callback<void()> done);  ///< whatever the running scene plays, as lost

    static bool checkPlayError(int code);  ///< shows the notice for any code but 0
    static void createErrorPopup();        ///< its button leads back to the stage
};
