#include "tools/soundc/Effect.h"

#include <algorithm>
#include <functional>
#include <map>
#include <stdexcept>

namespace {

using enum Voice;
using namespace level;

struct Effect {
    double loudness;          // one of the levels
    std::vector<Note> notes;  // start, length, pitch, voice, relative volume, slide
};

const std::map<std::string, Effect, std::less<>> kEffects = {
    {"click", {kTouch, {{0, 0.03, 88, Wood, 0.5, -3}, {0.012, 0.06, 84, Marimba, 0.3}}}},
    {"pop", {kTouch, {{0, 0.07, 62, Tone, 0.6, 14}}}},
    {"tick", {kTouch, {{0, 0.02, 96, Wood, 0.6}}}},
    {"open", {kTouch, {{0, 0.12, 84, Noise, 0.3, 12}, {0.02, 0.1, 72, Marimba, 0.4, 4}}}},
    {"close", {kTouch, {{0, 0.12, 92, Noise, 0.3, -14}, {0.02, 0.1, 74, Marimba, 0.4, -5}}}},

    {"coin", {kPlain, {{0, 0.07, 83, Celesta, 0.35}, {0.07, 0.3, 88, Celesta, 0.5}, {0, 0.03, 96, Metal, 0.15}}}},
    {"coins",
     {kPlain,
      {{0, 0.05, 83, Celesta, 0.3},
       {0.05, 0.05, 88, Celesta, 0.3},
       {0.11, 0.05, 86, Celesta, 0.3},
       {0.17, 0.3, 91, Celesta, 0.4},
       {0.02, 0.2, 98, Metal, 0.12}}}},
    {"bell", {kPlain, {{0, 0.6, 84, Bell, 0.5}}}},
    {"error", {kPlain, {{0, 0.12, 52, Reed, 0.4}, {0.14, 0.2, 48, Reed, 0.4}}}},
    {"heal", {kPlain, {{0, 0.2, 72, Harp, 0.4}, {0.08, 0.2, 76, Harp, 0.4}, {0.16, 0.35, 79, Harp, 0.45}, {0.05, 0.4, 84, Choir, 0.15}}}},
    {"magic",
     {kPlain,
      {{0, 0.1, 76, Glass, 0.3},
       {0.06, 0.1, 81, Glass, 0.3},
       {0.12, 0.1, 85, Glass, 0.3},
       {0.18, 0.4, 88, Glass, 0.4, 1},
       {0, 0.3, 90, Noise, 0.2, 20}}}},

    {"hit", {kBlow, {{0, 0.09, 46, Kick, 0.5, -6}, {0, 0.06, 79, Wood, 0.9}, {0, 0.07, 92, Noise, 1, -12}}}},
    {"slash", {kBlow, {{0, 0.13, 98, Noise, 0.9, -22}, {0.05, 0.14, 84, Metal, 0.45}}}},
    {"arrow", {kBlow, {{0, 0.05, 60, Lute, 0.9, 5}, {0.03, 0.12, 104, Noise, 0.6, -14}, {0.1, 0.03, 72, Wood, 0.7}}}},
    {"clang", {kBlow, {{0, 0.4, 79, Metal, 0.8}, {0, 0.05, 50, Kick, 0.5}}}},
    {"boom", {kBlow, {{0, 0.5, 46, Drum, 0.7, -6}, {0, 0.4, 46, Kick, 0.5, -8}, {0.02, 0.43, 86, Noise, 1, -16}}}},
    {"fall", {kPlain, {{0, 0.3, 64, Marimba, 0.5, -18}, {0.22, 0.1, 45, Kick, 0.7, -8}}}},

    {"step", {kPlain, {{0, 0.05, 79, Harp, 0.4}, {0.05, 0.1, 84, Harp, 0.4}}}},
    {"upgrade",
     {kBlow,
      {{0, 0.08, 72, Harp, 0.4},
       {0.07, 0.08, 76, Harp, 0.4},
       {0.14, 0.08, 79, Harp, 0.4},
       {0.21, 0.4, 84, Bell, 0.45},
       {0.21, 0.4, 88, Celesta, 0.3}}}},
    {"call",
     {kBlow,
      {{0, 0.1, 60, Horn, 0.5},
       {0.12, 0.5, 67, Horn, 0.6},
       {0.12, 0.5, 60, Horn, 0.3},
       {0, 0.1, 45, Drum, 0.6},
       {0.12, 0.2, 40, Drum, 0.9}}}},
    {"fanfare",
     {kGreat,
      {{0, 0.12, 67, Horn, 0.4},
       {0.15, 0.12, 67, Horn, 0.4},
       {0.3, 0.12, 67, Horn, 0.4},
       {0.45, 0.9, 60, Horn, 0.3},
       {0.45, 0.9, 72, Horn, 0.45},
       {0.45, 0.9, 76, Horn, 0.35},
       {0.45, 0.9, 79, Horn, 0.35},
       {0.45, 0.4, 38, Drum, 0.6},
       {0.45, 0.9, 84, Bell, 0.15}}}},
    // The march of the band, with which every land's music begins.
    {"victory",
     {kGreat,
      {{0, 0.22, 67, Horn, 0.4},
       {0.24, 0.1, 69, Horn, 0.4},
       {0.36, 0.1, 71, Horn, 0.4},
       {0.48, 0.22, 74, Horn, 0.45},
       {0.72, 0.1, 76, Horn, 0.4},
       {0.84, 0.1, 78, Horn, 0.4},
       {0.96, 1.1, 79, Horn, 0.45},
       {0.96, 1.1, 74, Horn, 0.35},
       {0.96, 1.1, 71, Horn, 0.35},
       {0.96, 1.1, 55, Horn, 0.35},
       {0, 0.2, 43, Drum, 0.5},
       {0.48, 0.2, 43, Drum, 0.5},
       {0.96, 0.4, 38, Drum, 0.8},
       {0.96, 1, 86, Bell, 0.15}}}},
    {"defeat",
     {kBlow,
      {{0, 0.28, 67, Reed, 0.35},
       {0.3, 0.28, 63, Reed, 0.35},
       {0.6, 0.9, 60, Reed, 0.35, -1},
       {0.6, 0.9, 55, Strings, 0.35},
       {0.6, 0.9, 51, Strings, 0.3}}}},
};

}  // namespace

std::vector<Channel> makeEffect(const std::string& kind, double shift, double louder)
{
    const auto found = kEffects.find(kind);
    if (found == kEffects.end()) throw std::runtime_error("there is no sound " + kind);
    auto notes = found->second.notes;
    double length = 0;
    for (Note& note : notes) {
        note.pitch += shift;
        length = std::max(length, note.start + note.length + 0.25);
    }
    std::vector<Channel> sound = {render(notes, length)};
    setLoudness(sound, found->second.loudness + louder);

    // Fades out, because notes that still ring at the end would be cut off with a click.
    constexpr std::size_t kFade = 3 * kRate / 100;
    for (std::size_t left = 0; left < kFade; ++left) *(sound[0].end() - std::ptrdiff_t(left) - 1) *= float(left) / kFade;
    return sound;
}
