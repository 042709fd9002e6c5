#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

/// An address into a file, with progress. Destroying it cancels without a report.
class Download {
public:
    enum class Result { Done, Network, Status, DiskFull, Damaged };

    /// With resume, a broken download continues from what is on disk: only for addresses that hold a version.
    static std::unique_ptr<Download> start(const std::string& address, const std::string& target, bool resume = false);
    static void discard(const std::string& target);  ///< the target, and what a broken download has kept for it
    virtual ~Download() = default;

    Callback<void(std::int64_t received, std::int64_t total)> onProgress;  ///< total 0: unknown
    Callback<void(Result)> onEnd;
};

}  // namespace engine
