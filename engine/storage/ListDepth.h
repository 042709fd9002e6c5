#pragma once

#include <string_view>

namespace engine {

/// Whether a property list is small enough to be read: the library descends without a limit, and copies what a
/// binary list refers to several times.
bool isReadableList(std::string_view content);

}  // namespace engine
