#include "server/Staff.h"

#include <charconv>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

namespace server {
namespace {

constexpr int kBadCommand = 1;  // below 10, so that the console shows it

struct Known {
    std::vector<int> changes;
    std::function<void(Call&, const Words&)> handler;
};

std::map<std::string, Known, std::less<>>& language()
{
    static std::map<std::string, Known, std::less<>> commands;
    return commands;
}

/// The non-empty pieces, without spaces around them.
std::vector<std::string> piecesOf(std::string_view text, char separator)
{
    std::vector<std::string> pieces;
    std::istringstream stream{std::string(text)};
    for (std::string piece; std::getline(stream >> std::ws, piece, separator);) {
        piece.erase(piece.find_last_not_of(" \t\r") + 1);
        if (!piece.empty()) pieces.push_back(piece);
    }
    return pieces;
}

void run(Call& call, const std::string& command, std::set<int>& changed)
{
    const auto words = piecesOf(command, ',');
    const auto known = words.empty() ? language().end() : language().find(words.front());
    if (known == language().end()) return call.refuse(kBadCommand);
    known->second.handler(call, Words({words.begin() + 1, words.end()}));
    changed.insert(known->second.changes.begin(), known->second.changes.end());
}

const Command staffCommand(10002, signedIn, [](Call& call) {
    if (!isStaff(call)) return call.refuse(UnknownCall);
    call.listOfRefusal = Json::list();  // the console only shows answers with a list
    runStaffCommands(call, call.body.get("GmStr").string());
});

/// set_res,NAME,AMOUNT[,NAME,AMOUNT…]
const StaffCommand setResource("set_res", {10079}, [](Call& call, const Words& words) {
    static const std::map<std::string, Category> kResources = {
        {"Gold", Gold},       {"Ruby", Ruby},   {"KeyCount", DungeonKey}, {"StoneCount", LevelStone},
        {"AdsCount", AdPass}, {"KCoin", KCoin}, {"Wood", Wood},
    };
    if (words.size() == 0 || words.size() % 2 != 0) return call.refuse(kBadCommand);
    for (std::size_t place = 0; place < words.size(); place += 2) {
        const auto resource = kResources.find(words.text(place));
        if (resource == kResources.end() || Json(words.text(place + 1)).real() < 0) return call.refuse(kBadCommand);
        setOwned(call.player, resource->second, 0, Json(words.text(place + 1)).real());
    }
});

}  // namespace

std::int64_t Words::number(std::size_t place, std::int64_t fallback) const
{
    const std::string word = text(place);
    std::from_chars(word.data(), word.data() + word.size(), fallback);
    return fallback;
}

StaffCommand::StaffCommand(std::string_view name, std::vector<int> changes, std::function<void(Call&, const Words&)> handler)
{
    if (!language().emplace(name, Known{std::move(changes), std::move(handler)}).second) definedTwice(name);
}

void runStaffCommands(Call& call, std::string_view commands)
{
    std::set<int> changed;
    for (const std::string& line : piecesOf(commands, '\n')) {
        for (const std::string& command : piecesOf(line.substr(0, line.find('#')), ';')) {
            run(call, command, changed);
            if (call.code == 0) continue;
            std::fprintf(stderr, "server: the staff command %s is refused with %d\n", command.c_str(), call.code);
            return;
        }
    }
    call.list = Json::list();
    for (const int command : changed) tell(call, command);
}

std::optional<std::string> savedPlayer(std::string_view name)
{
    namespace fs = std::filesystem;
    std::error_code error;
    if (name.empty() || name.find_first_of("./") != name.npos) return {};
    const std::set<fs::path> files(fs::directory_iterator(fs::path(SAVED_PLAYERS) / name, error), {});
    if (error) return {};
    std::ostringstream commands;
    for (const fs::path& file : files) commands << std::string(std::istreambuf_iterator(std::ifstream(file).rdbuf()), {}) << '\n';
    return commands.str();
}

}  // namespace server
