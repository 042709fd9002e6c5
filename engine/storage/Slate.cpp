#include "engine/storage/Slate.h"

#include "engine/core/Json.h"
#include "engine/core/JsonText.h"
#include "engine/storage/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <vector>

namespace engine {

namespace {

constexpr std::size_t kPage = 4096;  // the system writes a page completely or not at all
constexpr std::size_t kCheck = 64;   // the length of the checksum before the text

bool isPlain(std::string_view text)
{
    return std::ranges::all_of(text, [](char letter) { return letter >= ' ' && letter <= '~'; });
}

}  // namespace

Slate::~Slate()
{
    if (file_ >= 0) close(file_);
}

bool Slate::write(std::string_view state, const ValueMap& values, const Keys& keys)
{
    std::vector<json::Member> members;
    for (const std::string& key : keys) {
        const auto value = values.find(key);
        if (!isPlain(key)) return false;
        if (value == values.end())
            members.emplace_back(key, false);
        else if (value->second.isInt())
            members.emplace_back(key, value->second.getInt());
        else if (value->second.isText() && isPlain(value->second.getText()))
            members.emplace_back(key, value->second.getText());
        else
            return false;
    }
    const std::string text = json::object({{"state", state}, {"values", json::object(members)}});
    std::string page = sha256(text) + text + '\n';
    if (page.size() > kPage) return false;
    page.resize(kPage, ' ');
    if (file_ < 0) file_ = open(path_.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return file_ >= 0 && pwrite(file_, page.data(), kPage, 0) == ssize_t(kPage);
}

Slate::Keys Slate::read(std::string_view state, ValueMap& values) const
{
    std::string page(kPage, ' ');
    const int file = open(path_.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    const bool isWhole = pread(file, page.data(), kPage, 0) == ssize_t(kPage);
    close(file);
    const std::string text = page.substr(kCheck, page.find('\n', kCheck) - kCheck);
    if (!isWhole || page.compare(0, kCheck, sha256(text)) != 0) return {};

    const json::Document note = json::parse(text);
    const json::Value& noted = json::member(note, "values");
    if (json::getText(note, "state") != state || !noted.IsObject()) return {};
    Keys keys;
    for (const auto& [name, value] : noted.GetObject()) {
        const std::string& key = *keys.emplace(name.GetString()).first;
        if (value.IsInt())
            values[key] = value.GetInt();
        else if (value.IsString())
            values[key] = value.GetString();
        else
            values.erase(key);
    }
    return keys;
}

}  // namespace engine
