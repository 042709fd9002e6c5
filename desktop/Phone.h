#pragma once

#include "engine/host/Host.h"

#include <memory>

namespace desktop {

/// A phone whose owner agrees to everything: the login succeeds, and alerts are answered with yes.
/// Without a window, it doesn't open addresses or use the clipboard.
std::unique_ptr<engine::LocalHost> makePhone(bool hasWindow);

/// Created on the first start, and then always the same. Empty if its file is damaged: a new id would mean a new player.
std::string deviceId();
std::string deviceFile();  ///< its path

}  // namespace desktop
