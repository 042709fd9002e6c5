#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"
#include "modes/ModeType.h"

#include <cstdint>

/// The kinds of play that the server knows.
enum class PlayType : std::int16_t { Stage = 1, Treasure = 2, Boss = 3, Daily = 4, Tower = 6 };

/// Play sessions: tells the server that a play begins or ends.
class PlayMode {
public:
    using Done = engine::Callback<void(int code)>;  ///< 0 is success, −1 a play that has no such request

    static ModeType getModeType();  ///< of the running scene
    static PlayType getPlayTypeByModeType(ModeType mode);

    // "PlayType" chooses the request, which gets all the parameters.
    static void beginPlay(const engine::ValueMap& parameters, Done done);
    static void endPlay(const engine::ValueMap& parameters, Done done);

    /// With what the stage has counted; 0 at once when no stage play is open. `noClear` is for what an earlier run of the game
    /// has left open: it also sends once more an end that was never answered.
    static void endPlayStage(Done done, bool noClear = false);

    static bool checkPlayError(int code);  ///< shows the notice for any code but 0
    static void createErrorPopup();        ///< its button leads back to the stage
};
