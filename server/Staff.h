#pragma once

#include "server/Player.h"

/// What staff may tell the server to do to a player: "set_zone_num,165;set_res,Ruby,5000". Saved players are written in it.
namespace server {

constexpr int kStaffGroup = 99;  ///< the "GroupId" of staff accounts

/// What stands behind a command's name, counted from 0.
class Words {
public:
    explicit Words(std::vector<std::string> words) : words_(std::move(words)) {}

    std::size_t size() const { return words_.size(); }
    std::string text(std::size_t place) const { return place < size() ? words_[place] : ""; }
    std::int64_t number(std::size_t place, std::int64_t fallback = 0) const;

private:
    std::vector<std::string> words_;
};

/// Joins the language by being defined, beside the routes of its feature. It names the PlayerData that it changes, and refuses as a route
/// does. A running game is told that data anew, but takes only what Classes/net/Cmd10Handler.cpp lists; the rest, such as zones and
/// equipment, shows after a restart:
///
///     const StaffCommand setWagon("set_wagon", {10065}, [](Call& call, const Words& words) { call.player["Wagon"] = words.number(0); });
class StaffCommand {
public:
    StaffCommand(std::string_view name, std::vector<int> changes, std::function<void(Call&, const Words&)> handler);
};

/// Commands are parted by ";" or line ends; "#" begins a remark. The first refusal ends the run.
void runStaffCommands(Call& call, std::string_view commands);

/// The commands of all files in content/players/NAME, in the order of their names. Nothing when there is no such player.
std::optional<std::string> savedPlayer(std::string_view name);

}  // namespace server
