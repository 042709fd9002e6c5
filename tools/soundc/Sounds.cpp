#include "tools/soundc/Sounds.h"

#include <algorithm>
#include <map>
#include <random>
#include <stdexcept>

namespace {

using enum Voice;

// start, length, pitch, voice, volume, slide
const std::map<std::string, std::vector<Note>, std::less<>> kEffects = {
    {"click", {{0, 0.03, 88, Pluck, 0.4, -6}, {0, 0.015, 100, Noise, 0.25}}},
    {"pop", {{0, 0.07, 62, Sine, 0.6, 14}}},
    {"coin", {{0, 0.07, 83, Bell, 0.35}, {0.07, 0.3, 88, Bell, 0.45}}},
    {"coins", {{0, 0.05, 83, Bell, 0.3}, {0.05, 0.05, 88, Bell, 0.3}, {0.11, 0.05, 86, Bell, 0.3}, {0.17, 0.3, 91, Bell, 0.4}}},
    {"hit", {{0, 0.09, 52, Thump, 0.9, -18}, {0, 0.06, 90, Noise, 0.6, -20}}},
    {"slash", {{0, 0.16, 96, Noise, 0.6, -34}, {0.02, 0.08, 80, Sine, 0.12, -12}}},
    {"arrow", {{0, 0.1, 100, Noise, 0.35, -16}, {0, 0.09, 76, Pluck, 0.3, -9}}},
    {"magic", {{0, 0.1, 76, Bell, 0.3}, {0.06, 0.1, 81, Bell, 0.3}, {0.12, 0.1, 85, Bell, 0.3}, {0.18, 0.4, 88, Bell, 0.4, 1}}},
    {"heal", {{0, 0.2, 72, Soft, 0.4}, {0.1, 0.2, 76, Soft, 0.4}, {0.2, 0.35, 79, Soft, 0.45}}},
    {"boom", {{0, 0.5, 40, Thump, 1, -20}, {0, 0.45, 70, Noise, 0.9, -24}}},
    {"fall", {{0, 0.3, 64, Pluck, 0.5, -18}, {0.22, 0.1, 45, Thump, 0.7, -8}}},
    {"open", {{0, 0.12, 84, Noise, 0.18, 12}, {0.02, 0.1, 72, Pluck, 0.3, 4}}},
    {"close", {{0, 0.12, 92, Noise, 0.16, -14}, {0.02, 0.1, 74, Pluck, 0.3, -5}}},
    {"upgrade", {{0, 0.08, 72, Pluck, 0.4}, {0.07, 0.08, 76, Pluck, 0.4}, {0.14, 0.08, 79, Pluck, 0.4}, {0.21, 0.3, 84, Bell, 0.5}}},
    {"error", {{0, 0.12, 52, Brass, 0.4}, {0.14, 0.2, 48, Brass, 0.4}}},
    {"bell", {{0, 0.6, 84, Bell, 0.5}}},
    {"fanfare",
     {{0, 0.14, 67, Brass, 0.4},
      {0.15, 0.14, 67, Brass, 0.4},
      {0.3, 0.14, 67, Brass, 0.4},
      {0.45, 0.9, 72, Brass, 0.4},
      {0.45, 0.9, 76, Brass, 0.3},
      {0.45, 0.9, 79, Brass, 0.3},
      {0.45, 0.3, 48, Thump, 0.6, -6}}},
    {"defeat", {{0, 0.28, 67, Brass, 0.4}, {0.3, 0.28, 63, Brass, 0.4}, {0.6, 0.9, 60, Brass, 0.4, -1}, {0.6, 0.9, 55, Soft, 0.3}}},
};

struct Mood {
    double beat;              // seconds
    std::vector<int> scale;   // half-tones above the key
    std::vector<int> chords;  // steps of the scale, a bar each
    int key;
    double melody;  // how often a beat has a note
    bool drums;
    Voice lead;
};

const std::vector<int> kMajor = {0, 2, 4, 5, 7, 9, 11}, kMinor = {0, 2, 3, 5, 7, 8, 10};

const std::map<std::string, Mood, std::less<>> kMoods = {
    {"calm", {0.62, kMajor, {0, 5, 3, 4, 0, 5, 1, 4}, 60, 0.55, false, Pluck}},
    {"travel", {0.46, kMajor, {0, 4, 5, 3, 0, 4, 3, 4}, 62, 0.75, true, Pluck}},
    {"battle", {0.36, kMinor, {0, 5, 6, 0, 0, 5, 3, 4}, 57, 0.8, true, Brass}},
    {"dark", {0.56, kMinor, {0, 0, 5, 4, 0, 3, 1, 4}, 52, 0.45, true, Bell}},
    {"proud", {0.5, kMajor, {0, 3, 4, 0, 5, 3, 1, 4}, 65, 0.7, true, Brass}},
};

int pitchOf(const Mood& mood, int step)
{
    const int size = static_cast<int>(mood.scale.size()), octave = step >= 0 ? step / size : (step - size + 1) / size;
    return mood.key + 12 * octave + mood.scale[static_cast<std::size_t>(step - octave * size)];
}

template <class Table>
const auto& entry(const Table& table, const std::string& name)
{
    const auto found = table.find(name);
    if (found == table.end()) throw std::runtime_error("there is no sound " + name);
    return found->second;
}

}  // namespace

Sound effect(const std::string& kind, double shift)
{
    Sound sound{entry(kEffects, kind)};
    for (Note& note : sound.notes) {
        note.pitch += shift;
        sound.length = std::max(sound.length, note.start + note.length + 0.25);
    }
    return sound;
}

Sound tune(const std::string& moodName, unsigned seed)
{
    const Mood& mood = entry(kMoods, moodName);
    std::mt19937 engine(seed);
    const auto chance = [&] { return static_cast<double>(engine()) / 4294967296.0; };
    constexpr int kBeats = 4;
    Sound sound;
    sound.loop = true;
    int step = 7;
    for (std::size_t bar = 0; bar < mood.chords.size() * 2; ++bar) {
        const int chord = mood.chords[bar % mood.chords.size()];
        const double start = double(bar) * kBeats * mood.beat, whole = kBeats * mood.beat;
        for (const int third : {0, 2, 4}) sound.notes.push_back({start, whole, double(pitchOf(mood, chord + third)), Soft, 0.09});
        for (int beat = 0; beat < kBeats; ++beat) {
            const double time = start + beat * mood.beat;
            if (beat % 2 == 0) sound.notes.push_back({time, mood.beat * 1.6, double(pitchOf(mood, chord) - 24), Pluck, 0.34});
            if (mood.drums) sound.notes.push_back(beat % 2 ? Note{time, 0.05, 88, Noise, 0.16} : Note{time, 0.08, 45, Thump, 0.42, -12});
            for (const double half : {0.0, 0.5}) {
                if (chance() > (half > 0 ? mood.melody * 0.5 : mood.melody)) continue;
                // The tune walks in small steps, and comes home to the chord on the first beat.
                step = beat == 0 && half == 0 ? chord + 7 + 2 * static_cast<int>(chance() * 3)
                                              : std::clamp(step + static_cast<int>(chance() * 5) - 2, 5, 15);
                sound.notes.push_back({time + half * mood.beat, mood.beat * 0.7, double(pitchOf(mood, step)), mood.lead, 0.2});
            }
        }
        sound.length = start + whole;
    }
    return sound;
}
