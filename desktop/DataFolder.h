#pragma once

#include "desktop/Options.h"

#include <cstdint>
#include <filesystem>

namespace desktop {

/// The writable folder of one run: the one that was asked for, the player's own, or one that goes with the run.
/// An unattended run never touches the player's progress unless it is told to.
class DataFolder {
public:
    explicit DataFolder(const Options& options);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    bool isUsable() const { return lock_ >= 0; }  ///< false when it can't be written, or another run plays in it
    std::string getPath() const { return path_; }

    /// Fast runs get ahead of the real date. The next one goes on from there, so that time never runs backwards.
    std::int64_t getLastTime() const;
    void setLastTime(std::int64_t unixTime) const;

private:
    std::filesystem::path path_;
    bool passing_ = false;
    int lock_ = -1;
};

}  // namespace desktop
