#pragma once

#include "desktop/Options.h"

#include <cstdint>
#include <filesystem>

namespace desktop {

/// The writable folder of a run: the one given with --data, the player's own, or a temporary one.
/// An unattended run never changes the player's progress unless it is told to.
class DataFolder {
public:
    explicit DataFolder(const Options& options);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    bool isUsable() const { return lock_ >= 0; }  ///< false if it can't be written or another run uses it
    std::string getPath() const { return path_; }

    /// Fast runs get ahead of the real date. The next run continues from there, so that time never goes backwards.
    std::int64_t getLastTime() const;
    void setLastTime(std::int64_t unixTime) const;

private:
    std::filesystem::path path_;
    bool passing_ = false;
    int lock_ = -1;
};

}  // namespace desktop
