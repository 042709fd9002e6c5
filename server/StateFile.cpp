#include "server/StateFile.h"

#include <filesystem>
#include <fstream>

namespace server {

namespace fs = std::filesystem;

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
    fs::create_directories(fs::path(name_).parent_path(), error);
    const std::string unfinished = name_ + ".new";
    std::ofstream file(unfinished, std::ios::binary);
    fs::permissions(unfinished, fs::perms::owner_read | fs::perms::owner_write, error);  // it holds the sessions' keys
    file << text;
    file.close();
    if (!file || std::rename(unfinished.c_str(), name_.c_str()) != 0) {
        std::fprintf(stderr, "server: %s can't be written\n", name_.c_str());
        return false;
    }
    saved_ = std::move(text);
    return true;
}

}  // namespace server
