#pragma once

#include "engine/host/Host.h"

#include <memory>

namespace desktop {

/// A phone whose owner agrees to everything: the login succeeds, and an alert gets its yes.
/// Without a window, addresses and clipboard stay inside the program.
std::unique_ptr<engine::LocalHost> makePhone(bool hasWindow);

/// Made on the first start, and the same from then on. Empty when its file is damaged: a new one would mean a new player.
std::string deviceId();
std::string deviceFile();  ///< its path

}  // namespace desktop
