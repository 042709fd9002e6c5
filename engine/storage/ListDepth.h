#pragma once

#include <string_view>

namespace engine {

/// Whether a property list can be read safely. The library has no limit for nesting, copies objects to which a
/// binary list refers several times, and aborts the program at a zero in a key.
bool isReadableList(std::string_view content);

}  // namespace engine
