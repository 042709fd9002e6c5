#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <string_view>

namespace tools {

std::uint64_t fingerprint(std::string_view bytes, std::uint64_t seed = 0);
std::string readFile(const std::filesystem::path& path);
void writeFile(const std::filesystem::path& path, std::string_view content);                                      ///< whole, or not at all
std::set<std::filesystem::path> filesBelow(const std::filesystem::path& folder, const std::string& ending = {});  ///< at any depth

/// The files that one tool makes below a folder. Files whose source hasn't changed are left alone,
/// and files that the tool no longer makes are deleted. What a run has made that didn't come to its end is made anew. Any thread.
class Output {
public:
    Output(std::filesystem::path folder, std::filesystem::path list);

    /// Whether the file was made from the same source before, by the same tool.
    bool isCurrent(const std::string& name, std::uint64_t source);
    std::filesystem::path place(const std::string& name, std::uint64_t source);  ///< for a tool that writes by itself
    void write(const std::string& name, std::string_view bytes, std::uint64_t source = 0);
    void finish();

private:
    std::filesystem::path folder_;
    std::filesystem::path list_;
    std::uint64_t tool_;
    std::map<std::string, std::uint64_t> before_;
    std::map<std::string, std::uint64_t> made_;
    std::mutex mutex_;
};

}  // namespace tools
