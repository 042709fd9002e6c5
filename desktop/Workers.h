#pragma once

#include "engine/core/Callback.h"

namespace desktop {

/// Stops the game's clock while other threads work; in a fast run, seconds would otherwise pass during the work on one file.
/// Frames of length 0 fetch the results. Waits for archives that are being unpacked, and for anything else that is busy.
void waitForWorkers(const engine::Callback<bool()>& isBusy = {});

}  // namespace desktop
