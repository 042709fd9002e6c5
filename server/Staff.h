#pragma once

#include "server/Player.h"

/// Staff commands, which change a player: "set_zone_num,165;set_res,Ruby,5000". Saved players are lists of them.
namespace server {

constexpr int kStaffGroup = 99;  ///< the "GroupId" of staff accounts

/// The arguments of a command, counted from 0.
class Words {
public:
    explicit Words(std::vector<std::string> words) : words_(std::move(words)) {}

    std::size_t size() const { return words_.size(); }
    std::string text(std::size_t place) const { return place < size() ? words_[place] : ""; }
    std::int64_t number(std::size_t place, std::int64_t fallback = 0) const;

private:
    std::vector<std::string> words_;
};

/// Defining one adds the command. It is in the same file as the routes of its feature, names the PlayerData that it changes, and can refuse
/// like a route. That data is sent to a running game again, but the game only accepts the lists in Classes/net/Cmd10Handler.cpp. Other
/// changes, such as to zones and equipment, appear after a restart:
///
///     const StaffCommand setWagon("set_wagon", {10065}, [](Call& call, const Words& words) { call.player["Wagon"] = words.number(0); });
class StaffCommand {
public:
    StaffCommand(std::string_view name, std::vector<int> changes, std::function<void(Call&, const Words&)> handler);
};

/// Commands are separated by ";" or line breaks; "#" begins a comment. The first refusal ends the run.
void runStaffCommands(Call& call, std::string_view commands);

/// The commands of all files in content/players/NAME, in the order of their names. Nothing if there is no such player.
std::optional<std::string> savedPlayer(std::string_view name);

}  // namespace server
