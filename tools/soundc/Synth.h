#pragma once

#include <string>
#include <vector>

constexpr int kRate = 44100;

enum class Voice {
    // held
    Flute,
    Reed,
    Horn,
    Strings,
    Choir,
    Organ,
    // struck or plucked, they ring on
    Lute,
    Harp,
    Bass,
    Marimba,
    Celesta,
    Glass,
    Bell,
    Metal,
    Tone,
    Kick,
    Drum,
    Snare,
    Shaker,
    Wood,
    Noise
};

/// Times in seconds; pitch 69 is the A of 440 Hz; it slides by some half-tones until its end.
struct Note {
    double start = 0;
    double length = 0.1;
    double pitch = 69;
    Voice voice = Voice::Tone;
    double volume = 0.5;
    double slide = 0;
};

/// Where players sit, each in a place.
struct Room {
    double echo = 0;  ///< how much comes back from the walls
    double size = 1;
};

using Channel = std::vector<float>;  // from −1 to 1

Channel render(const std::vector<Note>& notes, double length);

/// For both ears, and without end: what rings on at the end is heard at the beginning.
std::vector<Channel> renderLoop(const std::vector<Note>& notes, double length, const Room& room);

/// How loud sounds seem beside each other, in decibels: what is heard all the time is quiet, what is seldom and great is loud.
namespace level {
constexpr double kTouch = -18, kMusic = -14, kPlain = -14, kBlow = -10, kGreat = -7;
}

/// As the ear hears it over a fifth of a second: 0 is a full wave of 1 kHz in one ear. Throws where peaks are cut off audibly.
void setLoudness(std::vector<Channel>& sound, double level);

void writeOgg(const std::vector<Channel>& sound, const std::string& path);
