#pragma once

#include "tools/soundc/Synth.h"

#include <string>

/// A short sound, such as "coin", higher or lower by some half-tones, and louder than its kind by some decibels or quieter.
/// Throws for an unknown kind.
std::vector<Channel> makeEffect(const std::string& kind, double shift, double louder);
