#pragma once

#include "engine/core/Callback.h"

namespace desktop {

/// Holds the hand-driven clock while other threads work, or seconds of the game would pass in the time of one file.
/// Frames of length 0 fetch their results. Waits for archives that are being unpacked, and for whatever else is busy.
void waitForWorkers(const engine::Callback<bool()>& isBusy = {});

}  // namespace desktop
