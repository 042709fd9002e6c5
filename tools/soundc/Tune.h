#pragma once

#include "tools/soundc/Synth.h"

#include <string>

/// Music that runs on without end, as content/sounds/music/README.md shows how to write it.
struct Tune {
    std::vector<Note> notes;
    double length = 0;
    Room room;
};

/// Throws for what it can't read and for a bar that isn't full, with the line's number.
Tune readTune(const std::string& score);
