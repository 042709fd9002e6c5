#include "server/Server.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

/// Content delivery: offers the files that packc has published in the server's pack folder.
namespace server {
namespace {

constexpr const char* kIndex = "version.plist.zip";

/// One step of a path, which must not lead up or to a hidden file.
bool isPlainName(const std::string& name)
{
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-' || c == '_'; };
    return !name.starts_with('.') && std::ranges::all_of(name, isPlain);
}

/// Empty if there is no such file.
std::string published(const Call& call, std::initializer_list<std::string> steps)
{
    std::filesystem::path path = call.server.getPackFolder();
    if (path.empty() || !std::ranges::all_of(steps, isPlainName)) return {};
    for (const std::string& step : steps) path /= step;
    std::error_code error;
    return std::filesystem::is_regular_file(path, error) ? path.string() : "";
}

void serve(Call& call, std::initializer_list<std::string> steps)
{
    call.file = published(call, steps);
    call.missing = call.file.empty();
}

/// A text that changes with every publication; empty before the first.
const Command contentVersion(10013, [](Call& call) {
    std::ostringstream read;
    read << std::ifstream(published(call, {kIndex}), std::ios::binary).rdbuf();
    const std::string index = read.str();
    call.reply(10013, {{"res", index.empty() ? "" : std::to_string(std::hash<std::string>()(index))}});
});

const Route newest("GET kelm/cdn/version.plist.zip", [](Call& call) { serve(call, {kIndex}); });

const Route resources("GET kelm/cdn/{version}/Resources/{file}",
                      [](Call& call) { serve(call, {call.text("version"), "Resources", call.text("file")}); });

const Route libraries("GET kelm/cdn/{version}/libs/{abi}/{file}",
                      [](Call& call) { serve(call, {call.text("version"), "libs", call.text("abi"), call.text("file")}); });

}  // namespace
}  // namespace server
