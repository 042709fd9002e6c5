#include "tools/soundc/Synth.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

/// How a voice rises, and how fast it fades: its tail rings on after the note's length.
struct Envelope {
    double attack, decay, tail;
};

Envelope envelopeOf(Voice voice)
{
    switch (voice) {
        case Voice::Pluck:
            return {0.004, 5, 0.25};
        case Voice::Bell:
            return {0.002, 3.5, 0.9};
        case Voice::Thump:
            return {0.001, 14, 0.05};
        case Voice::Noise:
            return {0.002, 9, 0.04};
        case Voice::Brass:
            return {0.03, 0.8, 0.1};
        case Voice::Soft:
            return {0.12, 0.2, 0.4};
        case Voice::Sine:
            return {0.005, 4, 0.05};
    }
    return {0.005, 4, 0.05};
}

double wave(Voice voice, double phase)
{
    const auto tone = [&](double harmonic) { return std::sin(kTurn * phase * harmonic); };
    switch (voice) {
        case Voice::Pluck:
            return 0.7 * tone(1) + 0.25 * tone(2) + 0.12 * tone(3) + 0.05 * tone(5);
        case Voice::Bell:
            return 0.6 * tone(1) + 0.3 * tone(2.76) + 0.15 * tone(5.4);
        case Voice::Brass:
            return 0.5 * tone(1) + 0.32 * tone(2) + 0.22 * tone(3) + 0.14 * tone(4) + 0.08 * tone(5);
        case Voice::Soft:
            return 0.75 * tone(1) + 0.18 * tone(2) + 0.08 * tone(3);
        default:
            return tone(1);
    }
}

}  // namespace

std::vector<float> render(const std::vector<Note>& notes, double length, bool loop)
{
    const auto size = static_cast<std::size_t>(length * kRate);
    std::vector<double> mix(size);
    std::mt19937 chance(1);
    for (const Note& note : notes) {
        const Envelope envelope = envelopeOf(note.voice);
        const double whole = note.length + envelope.tail;
        double phase = 0, smooth = 0;
        for (std::size_t i = 0; i < static_cast<std::size_t>(whole * kRate); ++i) {
            auto at = static_cast<std::size_t>(note.start * kRate) + i;
            if (at >= size && !loop) break;
            const double time = double(i) / kRate, pitch = note.pitch + note.slide * std::min(1.0, time / note.length);
            const double step = 440 * std::pow(2, (pitch - 69) / 12) / kRate;
            phase += step;
            double value = 0;
            if (note.voice == Voice::Noise) {
                // The pitch decides how bright the noise is.
                smooth += std::min(1.0, step * 6) * (static_cast<double>(chance()) / 2147483648.0 - 1 - smooth);
                value = smooth;
            } else {
                value = wave(note.voice, phase);
            }
            const double release = time < note.length ? 1 : std::max(0.0, 1 - (time - note.length) / envelope.tail);
            mix[at % size] += value * note.volume * std::min(1.0, time / envelope.attack) * std::exp(-envelope.decay * time) * release;
        }
    }
    std::vector<float> samples(size);
    std::ranges::transform(mix, samples.begin(), [](double value) { return static_cast<float>(std::tanh(value)); });
    return samples;
}
