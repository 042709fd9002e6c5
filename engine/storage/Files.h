#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Names to files, reading, writing. A name is looked for in each search path, then in the asset root.
class Files {
public:
    static void setAssetRoot(std::string_view folder);  ///< before anything is read
    static const std::string& getAssetRoot();
    static void setWritablePath(std::string_view folder);  ///< chosen at start by tests and the desktop program
    static const std::string& writablePath();              ///< ends in "/"
    static void setSearchPaths(std::vector<std::string> paths);
    static const std::vector<std::string>& getSearchPaths();

    static bool exists(std::string_view name);
    static std::string path(std::string_view name);      ///< empty for a missing file and for a packaged asset
    static std::uint64_t stamp(std::string_view name);   ///< changes with what the name leads to; 0 for nothing
    static std::string readText(std::string_view name);  ///< everything, or nothing for a missing file
    static std::vector<std::uint8_t> readBytes(std::string_view name);
    static std::string readAsset(std::string_view name);  ///< as shipped, whatever the search paths hold under that name

    static bool write(std::string_view name, std::string_view content);  ///< never half a file; below the writable path only
    static bool write(std::string_view name, const std::vector<std::uint8_t>& content);
    static bool makeFolder(std::string_view name);
    static bool remove(std::string_view name);
    static bool removeFolder(std::string_view name);
};

std::string sha256(std::string_view bytes);  ///< 64 lower-case hexadecimal digits

}  // namespace engine
