#pragma once

#include "tools/soundc/Synth.h"

#include <string>

/// Music that loops. content/sounds/music/README.md shows how to write it.
struct Tune {
    std::vector<Note> notes;
    double length = 0;
    Room room;
};

/// Throws errors with the line's number, also for a bar that isn't full.
Tune readTune(const std::string& score);
