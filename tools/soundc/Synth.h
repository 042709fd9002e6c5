#pragma once

#include <string>
#include <vector>

constexpr int kRate = 44100;

enum class Voice {
    // sustained
    Flute,
    Reed,
    Horn,
    Strings,
    Choir,
    Organ,
    // struck or plucked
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

/// Times are in seconds; pitch 69 is the A of 440 Hz; the pitch slides by some semitones until the end.
struct Note {
    double start = 0;
    double length = 0.1;
    double pitch = 69;
    Voice voice = Voice::Tone;
    double volume = 0.5;
    double slide = 0;
};

/// The room in which the players sit.
struct Room {
    double echo = 0;  ///< strength of the echo from the walls
    double size = 1;
};

using Channel = std::vector<float>;  // from −1 to 1

Channel render(const std::vector<Note>& notes, double length);

/// Stereo sound that loops: notes that still ring at the end are heard at the beginning.
std::vector<Channel> renderLoop(const std::vector<Note>& notes, double length, const Room& room);

/// The loudness of sounds, in decibels: frequent ones are quiet, and rare, important ones are loud.
namespace level {
constexpr double kTouch = -18, kMusic = -14, kPlain = -14, kBlow = -10, kGreat = -7;
}

/// Sets the perceived loudness over a fifth of a second: 0 is a full wave of 1 kHz in one ear. Throws if peaks are cut off audibly.
void setLoudness(std::vector<Channel>& sound, double level);

void writeOgg(const std::vector<Channel>& sound, const std::string& path);
