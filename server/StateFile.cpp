#include "server/StateFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace server {

namespace fs = std::filesystem;

namespace {

/// Only for its owner to read: it holds the sessions' keys.
bool writeToDisk(const std::string& name, std::string_view text)
{
    const int file = open(name.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    while (!text.empty()) {
        const ssize_t written = write(file, text.data(), text.size());
        if (written < 0) break;
        text.remove_prefix(std::size_t(written));
    }
    const bool isWhole = text.empty() && fdatasync(file) == 0;
    return close(file) == 0 && isWhole;
}

/// A new name outlasts a power cut only once its folder is on the disk too. Not every file system can be asked for that.
void flushFolder(const fs::path& folder)
{
    const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    fsync(file);
    close(file);
}

}  // namespace

Json StateFile::load()
{
    std::ifstream file(name_, std::ios::binary);
    if (!file) return Json::object();
    std::getline(file, saved_, '\0');
    Json state = Json::parse(saved_);
    if (!state.isNull()) return state;

    std::error_code error;
    std::string aside = name_ + ".damaged";
    for (int i = 2; fs::exists(aside, error); ++i) aside = name_ + ".damaged" + std::to_string(i);
    fs::rename(name_, aside, error);
    std::fprintf(stderr, "server: %s is damaged and now lies in %s\n", name_.c_str(), aside.c_str());
    return Json::object();
}

bool StateFile::save(const Json& state)
{
    if (name_.empty()) return true;
    std::string text = state.text();
    if (text == saved_) return true;

    std::error_code error;
    const fs::path folder = fs::path(name_).parent_path();
    fs::create_directories(folder, error);
    const std::string unfinished = name_ + ".new";
    if (!writeToDisk(unfinished, text) || std::rename(unfinished.c_str(), name_.c_str()) != 0) {
        std::fprintf(stderr, "server: %s can't be written\n", name_.c_str());
        return false;
    }
    flushFolder(folder);
    saved_ = std::move(text);
    return true;
}

}  // namespace server
