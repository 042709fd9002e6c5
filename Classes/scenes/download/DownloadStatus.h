#pragma once

#include <cstdint>

/// Why an update has stopped.
enum class DownloadFault {
    None,
    Network,   ///< no connection, or the server does not have the file
    Damaged,   ///< not what was published
    Unsigned,  ///< not signed by the maker of the game
    Refused,   ///< as published, but unsafe to unpack
    Storage,   ///< could not be written
};

/// The progress of an update.
struct DownloadStatus {
    enum Step { Idle, Checking, Downloading, Installing, Failed, Restarting, Done };

    Step step = Idle;
    DownloadFault fault = DownloadFault::None;
    int pack = 0;  ///< the current one, from 1
    int packs = 0;
    std::int64_t received = 0;  ///< bytes, of all packs together
    std::int64_t total = 0;
};
