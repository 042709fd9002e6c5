#pragma once

#include <string_view>

namespace engine {

/// Whether a property list is safe to be read: the library descends without a limit, copies what a
/// binary list refers to several times, and aborts at a zero in a key.
bool isReadableList(std::string_view content);

}  // namespace engine
