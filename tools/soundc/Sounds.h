#pragma once

#include "tools/soundc/Synth.h"

#include <string>
#include <vector>

struct Sound {
    std::vector<Note> notes;
    double length = 0;
    bool loop = false;
};

/// A short sound, such as "coin", higher or lower by some half-tones. Throws for an unknown kind.
Sound effect(const std::string& kind, double shift);

/// Music that runs on without end, always the same for the same name. Throws for an unknown mood.
Sound tune(const std::string& mood, unsigned seed);
