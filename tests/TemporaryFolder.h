#pragma once

#include <atomic>
#include <filesystem>
#include <fstream>
#include <string>

#include <unistd.h>

/// A folder that lasts as long as the test that owns it.
class TemporaryFolder {
public:
    TemporaryFolder()
    {
        static std::atomic<int> count = 0;
        folder_ = std::filesystem::temp_directory_path() / ("brask-" + std::to_string(getpid()) + "-" + std::to_string(++count));
        std::filesystem::remove_all(folder_);  // what a killed test has left, whose process had the same id
        std::filesystem::create_directories(folder_);
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(folder_, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path(const std::string& name = {}) const { return (folder_ / name).string(); }

    /// Makes a file with its folders, and gives its path.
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
