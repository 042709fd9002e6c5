#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <string_view>

namespace engine {

/// Unpacks, checks and installs archives. A fault before the files are moved changes nothing.
class Pack {
public:
    static void install(std::string archive, std::string folder, Callback<void(bool)> done);   ///< on its own thread
    static void update(std::string manifest, std::string address, std::string folder, Callback<void(bool)> done);   ///< single files that differ
    static bool isSigned(std::string_view file, std::string_view signature, std::string_view key);   ///< Ed25519 over the whole file
};

}  // namespace engine
