#pragma once

namespace ButtonLook {

/// For what leaves or calls off, beside the green that goes on. It comes plain, small, big, bigger, biggest and long.
constexpr int Brown = 401;

}  // namespace ButtonLook
