#include "desktop/DataFolder.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

namespace fs = std::filesystem;

namespace desktop {
namespace {

constexpr std::string_view kClockFile = "clock";

fs::path playersFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    return (data && *data ? fs::path(data) : fs::path(home ? home : ".") / ".local/share") / "brask";
}

fs::path passingFolder()
{
    std::error_code ignored;
    std::string name = fs::temp_directory_path(ignored) / "brask-XXXXXX";
    return mkdtemp(name.data()) ? name : "";
}

}  // namespace

DataFolder::DataFolder(const Options& options) : passing_(options.data.empty() && (options.fast || !options.window))
{
    path_ = passing_ ? passingFolder() : options.data.empty() ? playersFolder() : fs::path(options.data);
    std::error_code ignored;
    fs::create_directories(path_, ignored);
    if (!path_.empty()) lock_ = open((path_ / "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (lock_ < 0) {
        engine::log::error("%s can't be written", getPath());
    } else if (flock(lock_, LOCK_EX | LOCK_NB) != 0) {
        engine::log::error("the game is running already in %s", getPath());
        close(std::exchange(lock_, -1));
    }
}

DataFolder::~DataFolder()
{
    std::error_code ignored;
    if (lock_ >= 0) close(lock_);
    if (passing_) fs::remove_all(path_, ignored);
}

std::int64_t DataFolder::getLastTime() const
{
    std::int64_t time = 0;
    std::ifstream(path_ / kClockFile) >> time;
    return time;
}

void DataFolder::setLastTime(std::int64_t unixTime) const { std::ofstream(path_ / kClockFile) << unixTime << '\n'; }

}  // namespace desktop
