#pragma once

#include <cstdint>

/// Why an update has stopped.
enum class DownloadFault {
    None,
    Network,   ///< no connection, or the server does not have the file
    Damaged,   ///< not what was published
    Unsigned,  ///< not from the maker of the game
    Refused,   ///< as published, but no archive that may be unpacked
    Storage,   ///< could not be written
};

/// How far an update has come.
struct DownloadStatus {
    enum Step { Idle, Checking, Downloading, Installing, Failed, Restarting, Done };

    Step step = Idle;
    DownloadFault fault = DownloadFault::None;
    int pack = 0;  ///< the one under way, from 1
    int packs = 0;
    std::int64_t received = 0;  ///< bytes, of all packs together
    std::int64_t total = 0;
};
