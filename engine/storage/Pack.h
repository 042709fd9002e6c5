#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Unpacks, checks and installs archives, below the writable path. If anything fails, no file is changed. Other files in the folder stay.
class Pack {
public:
    enum class Result {
        Installed,
        Refused,     ///< the archive is damaged, too large, or has a name that leads out of the folder
        NotWritten,  ///< an error on the disk
    };

    static constexpr std::uint64_t kMostBytes = std::uint64_t(4) << 30;

    /// Runs on its own thread. An archive is refused if its files have more than `mostBytes`.
    static void install(std::string archive, std::string folder, Callback<void(Result)> done, std::uint64_t mostBytes = kMostBytes);

    /// Undoes an unfinished installation by an earlier game. Must be called at startup, before anything is read from the folder.
    static void recover(const std::string& folder);

    /// Downloads the files that differ from the manifest (a property list on disk), from below the address. Not used yet.
    static void update(std::string manifest, std::string address, std::string folder, Callback<void(bool)> done);

    /// Checks the file's SHA-256 (lower-case hexadecimal digits), on its own thread.
    static void verify(std::string file, std::string checksum, Callback<void(bool)> done);

    /// Checks an Ed25519 signature of the whole file. Signature and key are raw bytes or hexadecimal digits.
    static bool isSigned(std::string_view file, std::string_view signature, std::string_view key);

    static int pending();  ///< number of unfinished jobs on threads; fast runs stop the clock until it is 0
};

}  // namespace engine
