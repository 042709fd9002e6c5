#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Finds, reads and writes files. A name is searched in each search path, then in the asset root.
class Files {
public:
    static void setAssetRoot(std::string_view folder);  ///< must be called before anything is read
    static const std::string& getAssetRoot();
    static void setWritablePath(std::string_view folder);  ///< set at startup by tests and the desktop program
    static const std::string& writablePath();              ///< ends in "/"
    static void setSearchPaths(std::vector<std::string> paths);
    static const std::vector<std::string>& getSearchPaths();

    static bool exists(std::string_view name);
    static std::string path(std::string_view name);      ///< empty if the file is missing or in a package
    static std::uint64_t stamp(std::string_view name);   ///< changes when the file or its content changes; 0 if it is missing
    static std::string readText(std::string_view name);  ///< the whole file; empty if it is missing
    static std::vector<std::uint8_t> readBytes(std::string_view name);
    static std::string readAsset(std::string_view name);  ///< the file that came with the app, without using the search paths

    static bool write(std::string_view name, std::string_view content);  ///< completely or not at all; only below the writable path
    static bool write(std::string_view name, const std::vector<std::uint8_t>& content);
    static bool makeFolder(std::string_view name);
    static bool remove(std::string_view name);
    static bool removeFolder(std::string_view name);
};

std::string sha256(std::string_view bytes);  ///< 64 lower-case hexadecimal digits

}  // namespace engine
