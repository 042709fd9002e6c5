#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Value.h"

/// Play sessions: tells the server that a play begins or ends.
class PlayMode {
public:
    using Done = engine::Callback<void(int code)>;  ///< 0 is success, −1 a play that has no such request

    static void endPlay(const engine::ValueMap& parameters, Done done);
    static void endPlayStage(Done done, bool failed = false);  ///< 0 at once when no stage play is open
};
