#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Unpacks, checks and installs archives, below the writable path. A fault changes nothing; other files of the folder stay.
class Pack {
public:
    enum class Result {
        Installed,
        Refused,     ///< the archive's fault: damaged, too large, or with a name that leads out of the folder
        NotWritten,  ///< the disk's fault
    };

    static constexpr std::uint64_t kMostBytes = std::uint64_t(4) << 30;

    /// On its own thread. An archive whose files hold more bytes than that is refused.
    static void install(std::string archive, std::string folder, Callback<void(Result)> done, std::uint64_t mostBytes = kMostBytes);

    /// Takes back what an earlier game has left half installed in the folder. For the start, before anything is read from there.
    static void recover(const std::string& folder);

    /// Fetches those files of the manifest (a property list on disk) that differ, from below the address. Nothing here uses it yet.
    static void update(std::string manifest, std::string address, std::string folder, Callback<void(bool)> done);

    /// Whether the file has that SHA-256 (lower-case hexadecimal digits); on its own thread.
    static void verify(std::string file, std::string checksum, Callback<void(bool)> done);

    /// Ed25519 over the whole file. Signature and key are raw bytes or hexadecimal digits.
    static bool isSigned(std::string_view file, std::string_view signature, std::string_view key);

    static int pending();  ///< work on threads that has not reported yet: a runner holds the clock until it is 0
};

}  // namespace engine
