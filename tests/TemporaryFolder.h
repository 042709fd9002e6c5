#pragma once

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

/// A folder that is deleted together with the test that owns it.
class TemporaryFolder {
public:
    TemporaryFolder()
    {
        std::string name = std::filesystem::temp_directory_path() / "brask-XXXXXX";
        if (!mkdtemp(name.data())) throw std::filesystem::filesystem_error(name, std::error_code(errno, std::generic_category()));
        folder_ = name;
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(folder_, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path(const std::string& name = {}) const { return (folder_ / name).string(); }

    /// Writes a file, creates its folders if necessary, and returns its path.
    std::string write(const std::string& name, const std::string& content) const
    {
        const auto path = folder_ / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
        return path.string();
    }

private:
    std::filesystem::path folder_;
};
