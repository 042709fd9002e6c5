#pragma once

#include <string>
#include <vector>

constexpr int kRate = 44100;

enum class Voice { Sine, Soft, Pluck, Brass, Bell, Noise, Thump };

/// One note. Times in seconds; pitch 69 is the A of 440 Hz; it slides by some half-tones until its end.
struct Note {
    double start = 0;
    double length = 0.1;
    double pitch = 69;
    Voice voice = Voice::Sine;
    double volume = 0.5;
    double slide = 0;
};

/// Samples from −1 to 1. With a loop, what rings on after the end is heard at the beginning.
std::vector<float> render(const std::vector<Note>& notes, double length, bool loop);

void writeOgg(const std::vector<float>& samples, const std::string& path);
