#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

/// Downloads an address to a file, and reports progress. Destroying this object cancels the download without a report.
class Download {
public:
    enum class Result { Done, Network, Status, DiskFull, Damaged };

    /// With `resume`, an interrupted download continues with what is on disk. Only for addresses that contain a version.
    static std::unique_ptr<Download> start(const std::string& address, const std::string& target, bool resume = false);
    static void discard(const std::string& target);  ///< deletes the target, and what an interrupted download has kept for it
    virtual ~Download() = default;

    Callback<void(std::int64_t received, std::int64_t total)> onProgress;  ///< total 0: unknown
    Callback<void(Result)> onEnd;
};

}  // namespace engine
