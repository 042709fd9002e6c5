#pragma once

#include "engine/host/Host.h"

#include <memory>

namespace desktop {

/// A phone whose owner agrees to everything: login succeeds, orders are paid, ads run to the end.
/// Without a window, addresses and clipboard stay inside the program.
std::unique_ptr<engine::LocalHost> makePhone(bool hasWindow);

}  // namespace desktop
