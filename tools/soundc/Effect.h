#pragma once

#include "tools/soundc/Synth.h"

#include <string>

/// A short sound, such as "coin", with its pitch shifted by semitones and its volume by decibels.
/// Throws if the kind is unknown.
std::vector<Channel> makeEffect(const std::string& kind, double shift, double louder);
