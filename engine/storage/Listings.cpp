/*
 * Lists folders once, then tells from memory whether one of them lacks a name. The events of the
 * watcher are never fetched, so after the first one areCurrent() stays false until read() starts
 * again with a new watcher.
 */
#include "engine/storage/Listings.h"

#include <sys/inotify.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <filesystem>
#include <utility>

namespace engine {

void Listings::read(const std::string& root, const std::vector<std::string>& folders)
{
    entries_.clear();
    if (watcher_ >= 0) close(std::exchange(watcher_, -1));
    if (root.empty() || folders.size() < 2 || !watch(root)) return;
    for (const std::string& folder : folders) {
        // Each folder gets an entry, even one without a listing, so that the indexes match.
        auto& entries = entries_.emplace_back();
        const bool isDirectlyBelow = folder.size() > 1 && folder.find('/') == folder.size() - 1;
        // The watch begins before the listing, or a file that is added in between would go
        // unnoticed.
        if (!isDirectlyBelow || !watch(root + folder)) continue;
        // The iterator leaves these two out, but a path may begin with them.
        entries = Entries{".", ".."};
        std::error_code error;
        for (std::filesystem::directory_iterator each(root + folder, error), end; !error && each != end; each.increment(error))
            entries->insert(each->path().filename());
        if (error) entries.reset();
    }
}

bool Listings::areCurrent() const
{
    int news = 0;
    return !entries_.empty() && ioctl(watcher_, FIONREAD, &news) == 0 && news == 0;
}

bool Listings::lacks(std::size_t folder, std::string_view path) const
{
    return entries_[folder] && !entries_[folder]->contains(path.substr(0, path.find('/')));
}

bool Listings::watch(const std::string& folder)
{
    if (watcher_ < 0) watcher_ = inotify_init1(IN_NONBLOCK | IN_CLOEXEC);
    return inotify_add_watch(watcher_, folder.c_str(), IN_CREATE | IN_MOVED_TO | IN_MOVE_SELF | IN_ONLYDIR) >= 0;
}

}  // namespace engine
