#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A piece of content that is named in the sources. Its name may be a pattern with %d or %s.
struct Need {
    enum class Kind { Layout, Picture, Skeleton, Folder, File, Text, Table, Sound, Music, Font };

    Kind kind = Kind::File;
    std::string name;
    int line = 0;
    std::string textTable{};  ///< "direct", "db" …; empty if the code doesn't say
};

std::vector<Need> needsOfCode(std::string_view source);
std::optional<Need> needOfCell(const std::string& column, const std::string& cell, int line);  ///< a file, a tune or a text key
