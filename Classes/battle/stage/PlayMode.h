#pragma once

#include "engine/core/Value.h"
#include "modes/ModeType.h"
#include "net/ServerAnswer.h"

#include <cstdint>

/// The kinds of play that the server knows.
enum class PlayType : std::int16_t { Stage = 1, Treasure = 2, Boss = 3, Daily = 4, Tower = 6 };

/// Play sessions: tells the server that a play begins or ends. Those of the dungeons and the tower stand in modes/dungeon/DungeonPlays.h.
namespace PlayMode {

using Done = AnswerCallback;  ///< −1 for a play that has no such request

ModeType getModeType();  ///< of the running scene
PlayType getPlayTypeByModeType(ModeType mode);

// "PlayType" chooses the request, which gets all the parameters.
void beginPlay(const engine::ValueMap& parameters, Done done);
void endPlay(const engine::ValueMap& parameters, Done done);

/// With what the stage has counted; 0 at once when no stage play is open. `noClear` is for what an earlier run of the game
/// has left open: it also sends once more an end that was never answered.
void endPlayStage(Done done, bool noClear = false);

bool checkPlayError(int code);  ///< shows the notice for any code but 0
void createErrorPopup();        ///< its button leads back to the stage

}  // namespace PlayMode
