#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The entries of some folders, which saves calls to the system. The system watches the folders. After the first change, or if it can't
/// watch them, the listings are no longer used.
class Listings {
public:
    /// Lists the folders that are directly below the root, and forgets all earlier ones. All names end with "/".
    void read(const std::string& root, const std::vector<std::string>& folders);

    bool areCurrent() const;
    bool lacks(std::size_t folder, std::string_view path) const;  ///< true only if that is certain; checks the first part of the path

private:
    using Entries = std::set<std::string, std::less<>>;

    bool watch(const std::string& folder);

    int watcher_ = -1;
    std::vector<std::optional<Entries>> entries_;
};

}  // namespace engine
