#pragma once

#include "desktop/Folders.h"
#include "desktop/Hand.h"
#include "engine/core/Format.h"
#include "engine/storage/Files.h"
#include "server/Staff.h"

#include <filesystem>

/// The walks in tests/walks/, for tests that play them under worse conditions.
namespace walks {

inline std::vector<std::string> names()
{
    std::set<std::string> found;
    for (const auto& file : std::filesystem::directory_iterator(desktop::sourceFolder() + "/tests/walks"))
        if (file.path().extension() == ".do") found.insert(file.path().stem());
    return {found.begin(), found.end()};
}

inline std::string read(const std::string& name)
{
    return engine::Files::readText(desktop::sourceFolder() + "/tests/walks/" + name + ".do");
}

/// The commands for the player that the lines name.
inline server::Welcome welcomeOf(std::string_view lines)
{
    desktop::Hand hand;
    hand.readLines(lines);
    auto player = engine::split(hand.getPlayer(), " ");
    player.resize(2);
    return {server::savedPlayer(player[0]).value_or(""), player[1] == "staff"};
}

}  // namespace walks
