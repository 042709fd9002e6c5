#pragma once

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The entries of some folders, so that one question to the system does for all of them. The system watches the folders; from the
/// first change on, or where it can't watch, the listings say nothing any more.
class Listings {
public:
    /// Lists those that lie directly below the root, and forgets the ones before. All end in "/".
    void read(const std::string& root, const std::vector<std::string>& folders);

    bool areCurrent() const;
    bool lacks(std::size_t folder, std::string_view path) const;  ///< for certain, by the first part of the path

private:
    using Entries = std::set<std::string, std::less<>>;

    bool watch(const std::string& folder);

    int watcher_ = -1;
    std::vector<std::optional<Entries>> entries_;
};

}  // namespace engine
