#pragma once

#include "engine/core/Value.h"
#include "modes/ModeType.h"
#include "net/ServerAnswer.h"

#include <cstdint>

/// The server's kinds of plays.
enum class PlayType : std::int16_t { Stage = 1, Treasure = 2, Boss = 3, Daily = 4, Tower = 6 };

/// Play sessions: tells the server when a play begins or ends. For dungeons and the tower, see modes/dungeon/DungeonPlays.h.
namespace PlayMode {

using Done = AnswerCallback;  ///< −1 if the play has no such request

ModeType getModeType();  ///< of the running scene
PlayType getPlayTypeByModeType(ModeType mode);

// "PlayType" chooses the request, which gets all the parameters.
void beginPlay(const engine::ValueMap& parameters, Done done);
void endPlay(const engine::ValueMap& parameters, Done done);

/// Reports the stage's counters; 0 at once if no stage play is open. `noClear` is for a play left open by an earlier run of the game:
/// it also sends an unanswered end again.
void endPlayStage(Done done, bool noClear = false);

bool checkPlayError(int code);  ///< shows the notice for any code but 0
void createErrorPopup();        ///< its button returns to the stage

}  // namespace PlayMode
