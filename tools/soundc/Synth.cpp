/*
 * Calculates sounds from notes by adding up sine waves and filtered noise. A voice is only a set
 * of numbers; play() turns a note into samples with them, and render() and renderLoop() add up the
 * notes, cut off at the end or wrapped round to the beginning. The random generator starts with a
 * fixed seed and is handed from note to note, so the same notes in the same order give the same
 * samples. setLoudness() has to come last, as it measures and scales the finished mix.
 */
#include "tools/soundc/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>
#include <functional>
#include <initializer_list>
#include <numbers>
#include <numeric>
#include <random>
#include <stdexcept>
#include <utility>

namespace {

constexpr double kTurn = 2 * std::numbers::pi;
// Pitch and fading are worked out once per block, about 1.5 ms. It must stay a multiple of the
// eight lanes in addPartial(), which writes whole groups of eight.
constexpr std::size_t kBlock = 64;  // samples of one pitch
constexpr double kHighest = 15000;  // higher tones can't be heard

/// One of the tones that make up a note.
struct Partial {
    // A fade of 5 means that the volume falls to 1/e in a fifth of a second; 0 holds it until the
    // release.
    double ratio, volume, fade;  // relative to the note's pitch and volume; how fast it fades
};

/// Breath, the blow of a stick, a snare: noise around a pitch; 0 means that of the note.
struct Hiss {
    double volume = 0, fade = 0, pitch = 0;
};

// Attack and release are in seconds, and the release follows after the note's length. Both must be
// above 0, since play() divides by them.
struct Timbre {
    double attack, release;
    std::vector<Partial> partials{};
    Hiss hiss{};
    double vibrato = 0;  // semitones
    double drop = 0;     // how many semitones higher a drum's skin begins
    double place = 0;    // from −1 (left) to 1 (right)
};

/// The tones of a pipe or a bow: whole multiples, each weaker and shorter than the one before.
std::vector<Partial> harmonics(int count, double slope, double fade = 0, double fadeSlope = 0)
{
    std::vector<Partial> partials{};
    for (int n = 1; n <= count; ++n) partials.push_back({double(n), std::pow(n, -slope), fade + fadeSlope * (n - 1)});
    return partials;
}

/// The tones of a string that is plucked at a fraction of its length. Those that have a node there are missing.
std::vector<Partial> plucked(int count, double at, double fade, double fadeSlope)
{
    auto partials = harmonics(count, 1, fade, fadeSlope);
    // The sine is 0 where a tone has a node: plucked at 0.5, each even tone vanishes. The harp, at
    // 0.31, keeps 0.22 of its third tone.
    for (Partial& partial : partials) partial.volume *= std::abs(std::sin(std::numbers::pi * partial.ratio * at));
    return partials;
}

/// Several players, each slightly out of tune, by the given semitones.
std::vector<Partial> section(const std::vector<Partial>& player, std::initializer_list<double> players)
{
    std::vector<Partial> partials{};
    for (const double off : players)
        for (const Partial& partial : player) partials.push_back({partial.ratio * std::exp2(off / 12), partial.volume, partial.fade});
    return partials;
}

Timbre timbreOf(Voice voice)
{
    using enum Voice;
    switch (voice) {
        case Flute:
            return {.attack = 0.05,
                    .release = 0.12,
                    .partials = {{1, 1, 0}, {2, 0.3, 0}, {3, 0.12, 0}, {4, 0.06, 0}, {5, 0.03, 0}},
                    .hiss = {0.12, 0, 100},
                    .vibrato = 0.14,
                    .place = 0.2};
        case Reed:
            return {
                .attack = 0.04,
                .release = 0.1,
                .partials =
                    {{1, 0.6, 0}, {2, 0.9, 0}, {3, 1, 0}, {4, 0.5, 0}, {5, 0.4, 0}, {6, 0.2, 0}, {7, 0.16, 0}, {9, 0.1, 0}, {11, 0.07, 0}},
                .vibrato = 0.18,
                .place = -0.25};
        case Horn:
            return {.attack = 0.05, .release = 0.14, .partials = harmonics(14, 1, 0.2, 0.3), .vibrato = 0.05, .place = 0.3};
        case Strings:
            return {
                .attack = 0.16, .release = 0.4, .partials = section(harmonics(16, 1.05), {-0.08, 0.09}), .vibrato = 0.06, .place = -0.35};
        case Choir:
            return {.attack = 0.25,
                    .release = 0.6,
                    .partials = section({{1, 1, 0}, {2, 0.7, 0}, {3, 0.35, 0}, {4, 0.1, 0}, {5, 0.05, 0}}, {-0.12, 0, 0.11}),
                    .vibrato = 0.12,
                    .place = 0.1};
        case Organ:
            return {.attack = 0.02,
                    .release = 0.12,
                    .partials = {{1, 1, 0}, {2, 0.6, 0}, {3, 0.25, 0}, {4, 0.35, 0}, {6, 0.1, 0}, {8, 0.15, 0}},
                    .place = -0.1};
        case Lute:
            return {.attack = 0.002, .release = 0.12, .partials = plucked(20, 0.16, 1.8, 0.7), .hiss = {0.12, 60, 108}, .place = -0.3};
        case Harp:
            return {.attack = 0.003, .release = 0.5, .partials = plucked(12, 0.31, 1.4, 0.7), .place = 0.35};
        case Bass:
            return {.attack = 0.006, .release = 0.08, .partials = harmonics(10, 1.25, 1.1, 0.9)};
        case Marimba:
            return {.attack = 0.002,
                    .release = 0.1,
                    .partials = {{1, 1, 5}, {3.93, 0.3, 16}, {9.2, 0.1, 40}},
                    .hiss = {0.05, 90, 90},
                    .place = 0.3};
        case Celesta:
            return {.attack = 0.002, .release = 0.6, .partials = {{1, 1, 2.6}, {2, 0.12, 5}, {4, 0.3, 7}, {8.1, 0.05, 16}}, .place = 0.4};
        case Glass:
            return {.attack = 0.004,
                    .release = 0.9,
                    .partials = {{1, 1, 1.6}, {1.004, 0.6, 1.4}, {2.32, 0.25, 3.5}, {4.25, 0.14, 7}},
                    .place = -0.4};
        case Bell:
            return {.attack = 0.001,
                    .release = 1.2,
                    .partials = {{0.5, 0.3, 1}, {1, 1, 1.8}, {1.19, 0.5, 2.4}, {2, 0.45, 3.5}, {2.74, 0.3, 5}, {5.4, 0.12, 10}}};
        case Metal:
            return {.attack = 0.001,
                    .release = 0.3,
                    .partials = {{1, 0.7, 9}, {1.51, 1, 11}, {2.37, 0.8, 14}, {3.14, 0.7, 18}, {4.41, 0.6, 24}, {6.23, 0.4, 34}},
                    .hiss = {0.8, 70, 112}};
        case Tone:
            return {.attack = 0.004, .release = 0.05, .partials = {{1, 1, 4}}};
        case Kick:
            return {.attack = 0.001, .release = 0.08, .partials = {{1, 1, 9}, {1.9, 0.2, 22}}, .hiss = {0.3, 120, 100}, .drop = 18};
        case Drum:
            return {.attack = 0.001,
                    .release = 0.12,
                    .partials = {{1, 1, 7}, {1.59, 0.5, 11}, {2.14, 0.3, 15}},
                    .hiss = {0.6, 45, 90},
                    .drop = 5,
                    .place = -0.15};
        case Snare:
            return {.attack = 0.001,
                    .release = 0.06,
                    .partials = {{1, 0.5, 20}, {1.8, 0.3, 26}},
                    .hiss = {3.5, 16, 106},
                    .drop = 6,
                    .place = 0.1};
        case Shaker:
            return {.attack = 0.012, .release = 0.03, .hiss = {3.5, 34, 118}, .place = 0.4};
        case Wood:
            return {.attack = 0.001, .release = 0.03, .partials = {{1, 1, 32}, {2.7, 0.4, 45}}, .hiss = {0.3, 120, 108}, .place = -0.4};
        case Noise:
            return {.attack = 0.003, .release = 0.05, .hiss = {2, 9, 0}};
    }
    return {};
}

/// All voices are about equally loud.
const Timbre& timbre(Voice voice)
{
    // A static local is set up once, even if several threads arrive together. The size of the
    // table relies on Noise being the last voice.
    static const auto all = [] {
        std::array<Timbre, std::size_t(Voice::Noise) + 1> timbres;
        for (std::size_t i = 0; i < timbres.size(); ++i) {
            timbres[i] = timbreOf(Voice(i));
            double power = 0;
            for (const Partial& partial : timbres[i].partials) power += partial.volume * partial.volume;
            // Afterwards the squares of the volumes add up to 1: the kick's 1 and 0.2 become 0.98
            // and 0.196. The hiss isn't scaled.
            for (Partial& partial : timbres[i].partials) partial.volume /= std::sqrt(power);
        }
        return timbres;
    }();
    return all[std::size_t(voice)];
}

double frequency(double pitch) { return 440 * std::exp2((pitch - 69) / 12); }

/// Adds a sine wave, calculated eight samples at a time.
void addPartial(const Partial& partial, const std::vector<double>& pitches, Channel& samples)
{
    constexpr std::size_t kLanes = 8;
    // The turn is the phase at the start of a block, a point on the unit circle whose imaginary
    // part is the sine. It begins at angle 0, so the wave does too. Multiplying by step, leap or
    // block moves it on by one, eight or 64 samples.
    std::complex<double> turn = 1, step, leap, block;
    double volume = partial.volume, pitch = 0;
    for (std::size_t at = 0; at < pitches.size() && volume > 1e-4; ++at) {
        const double wave = frequency(pitches[at]) * partial.ratio;
        // Ends the partial for the rest of the note. Above half of kRate, 22050 Hz, a wave would
        // fold back to a lower tone.
        if (wave > kHighest) return;
        if (std::exchange(pitch, pitches[at]) != pitches[at]) {
            step = std::polar(1.0, kTurn * wave / kRate);
            leap = step * step * step * step * step * step * step * step;
            block = std::polar(1.0, kTurn * wave / kRate * kBlock);
        }
        float re[kLanes], im[kLanes];
        // The lanes hold eight neighbouring samples, which then leap by eight. They start anew
        // from double values in each block, so the rounding errors of the floats can't build up.
        auto lane = turn;
        for (std::size_t i = 0; i < kLanes; ++i, lane *= step) {
            re[i] = float(lane.real());
            im[i] = float(lane.imag());
        }
        const double end = volume * std::exp(-partial.fade * kBlock / kRate);
        const auto leapRe = float(leap.real()), leapIm = float(leap.imag()), change = float((end - volume) / kBlock);
        float* sample = &samples[at * kBlock];
        for (std::size_t from = 0; from < kBlock; from += kLanes) {
            const float now = float(volume) + change * float(from);
            for (std::size_t i = 0; i < kLanes; ++i) {
                *sample++ += im[i] * now;
                const float next = re[i] * leapRe - im[i] * leapIm;
                im[i] = re[i] * leapIm + im[i] * leapRe;
                re[i] = next;
            }
        }
        // Uses the pitch of the block just played, so the next one goes on at the same phase even
        // if its pitch differs. A jump would click.
        turn *= block;
        volume = end;
    }
}

/// Adds noise, filtered so that one pitch rings.
void addHiss(const Hiss& hiss, const std::vector<double>& pitches, std::mt19937& chance, Channel& samples)
{
    // Takes no random numbers, so such voices don't change the noise of later notes.
    if (hiss.volume == 0) return;
    double low = 0, band = 0, cut = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        // Limiting the pitch to 7000 Hz keeps the cut below 0.96, as this kind of filter becomes
        // unstable when it is too large.
        if (i % kBlock == 0)
            cut = 2 * std::sin(kTurn / 2 * std::min(frequency(hiss.pitch > 0 ? hiss.pitch : pitches[i / kBlock]), 7000.0) / kRate);
        low += cut * band;
        band += cut * (double(chance()) / 2147483648.0 - 1 - low - 1.1 * band);
        samples[i] += float(band * hiss.volume * std::exp(-hiss.fade * double(i) / kRate));
    }
}

Channel play(const Note& note, std::mt19937& chance)
{
    const Timbre& with = timbre(note.voice);
    const auto pitchAt = [&](double time) {
        // The slide is complete at the end of the length and stays so during the release. The drop
        // is soon over: after 0.1 s the kick's 18 semitones have shrunk to about 0.5.
        const double bend = note.slide * std::min(1.0, time / note.length) + with.drop * std::exp(-35 * time);
        return note.pitch + bend + with.vibrato * std::clamp((time - 0.25) * 3, 0.0, 1.0) * std::sin(kTurn * 5.2 * time);
    };
    // Whole blocks plus one, so that the release fits: 0.15 s are 6615 samples, which take 104
    // blocks.
    std::vector<double> pitches(std::size_t((note.length + with.release) * kRate) / kBlock + 1);
    for (std::size_t block = 0; block < pitches.size(); ++block) pitches[block] = pitchAt(double(block * kBlock) / kRate);

    Channel samples(pitches.size() * kBlock);
    for (const Partial& partial : with.partials) addPartial(partial, pitches, samples);
    addHiss(with.hiss, pitches, chance, samples);
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const double time = double(i) / kRate;
        // 1 during the note, then down to 0 over the release. It is squared below, so halfway only
        // a quarter of the volume is left.
        const double rest = std::clamp(1 - (time - note.length) / with.release, 0.0, 1.0);
        samples[i] *= float(note.volume * std::min(1.0, time / with.attack) * rest * rest);
    }
    return samples;
}

/// A delay line with feedback.
struct Tube {
    explicit Tube(double length) : samples(std::size_t(length)) {}
    // Steps on and returns the oldest sample, which the caller reads and then overwrites. The
    // length must be at least 1, or the remainder is undefined.
    float& next() { return samples[at = (at + 1) % samples.size()]; }

    Channel samples;
    std::size_t at = 0;
    float dull = 0;
};

/// The echo from the walls. The sound is played twice, so that its beginning has the echo of its end.
Channel echo(const Channel& sound, double size, int offset)
{
    // The walls work side by side, and their sum goes through the corners one after another, which
    // makes the echoes denser. The offset changes all lengths, so that the two sides of a stereo
    // sound get different echoes.
    std::vector<Tube> walls, corners;
    for (const int length : {1557, 1617, 1491, 1422, 1277, 1356}) walls.emplace_back((length + offset) * size);
    for (const int length : {225, 556, 441}) corners.emplace_back(length + offset);
    Channel heard(sound.size());
    // The tubes go on ringing from the first round into the second, whose samples replace those of
    // the first.
    for (int round = 0; round < 2; ++round) {
        for (std::size_t i = 0; i < sound.size(); ++i) {
            float sum = 0;
            for (Tube& wall : walls) {
                float& place = wall.next();
                sum += place;
                // Averaging with earlier values makes high tones die away sooner. Only 0.82 of the
                // result is fed back, so the echo fades out.
                wall.dull = place * 0.7f + wall.dull * 0.3f;
                place = sound[i] * 0.12f + wall.dull * 0.82f;
            }
            for (Tube& corner : corners) {
                float& place = corner.next();
                const float before = place;
                place = sum + before * 0.5f;
                sum = before - sum * 0.5f;
            }
            heard[i] = sum;
        }
    }
    return heard;
}

/// A second-order filter, with factors for the current and earlier inputs and for the earlier outputs.
Channel filtered(const Channel& sound, const std::array<double, 3>& in, const std::array<double, 2>& out)
{
    Channel result(sound.size());
    double in1 = 0, in2 = 0, out1 = 0, out2 = 0;
    for (std::size_t i = 0; i < sound.size(); ++i) {
        const double now = in[0] * sound[i] + in[1] * in1 + in[2] * in2 - out[0] * out1 - out[1] * out2;
        in2 = std::exchange(in1, sound[i]);
        out2 = std::exchange(out1, now);
        result[i] = float(now);
    }
    return result;
}

/// The perceived loudness, which is only exceeded for a twentieth of the time. The ear is least sensitive to the bass, and most between two
/// and five kilohertz (ITU-R BS.1770).
double loudness(const std::vector<Channel>& sound)
{
    constexpr std::size_t kWindow = 10, kHop = kRate / 50;
    // A single channel counts twice, as if heard by both ears; each of two counts once.
    const double ears = 2.0 / double(sound.size());
    std::vector<double> power(sound.front().size() / kHop + 1);
    for (const Channel& channel : sound) {
        const Channel head = filtered(channel, {1.53512486, -2.69169619, 1.19839281}, {-1.69065929, 0.73248077});
        const Channel heard = filtered(head, {1, -2, 1}, {-1.99004745, 0.99007225});
        for (std::size_t i = 0; i < heard.size(); ++i) power[i / kHop] += ears * heard[i] * heard[i] / (kHop * kWindow);
    }
    // Goes forwards in place: an entry becomes the sum of itself and the next nine, which are
    // still untouched. Starting from 1e-9 keeps silence away from the logarithm of 0.
    for (auto from = power.begin(); from != power.end(); ++from)
        *from = std::accumulate(from, from + std::min<std::ptrdiff_t>(kWindow, power.end() - from), 1e-9);
    // Ten seconds make 501 windows, of which 25 may be louder than the result. With fewer than 20
    // windows, below about 0.4 s, it is the loudest one.
    const auto place = power.begin() + std::ptrdiff_t(power.size() / 20);
    std::ranges::nth_element(power, place, std::greater());
    // A full sine has a mean square of 0.5, or −3 dB, and the filters raise 1 kHz by about 0.7 dB;
    // 2.3 brings that to 0.
    return 10 * std::log10(*place) + 2.3;
}

}  // namespace

Channel render(const std::vector<Note>& notes, double length)
{
    Channel mix(std::size_t(length * kRate));
    std::mt19937 chance(1);
    for (const Note& note : notes) {
        const auto start = std::size_t(note.start * kRate);
        const Channel samples = play(note, chance);
        for (std::size_t i = 0; i < samples.size() && start + i < mix.size(); ++i) mix[start + i] += samples[i];
    }
    return mix;
}

std::vector<Channel> renderLoop(const std::vector<Note>& notes, double length, const Room& room)
{
    const auto size = std::size_t(length * kRate);
    std::vector<Channel> mix(2, Channel(size));
    std::mt19937 chance(1);
    for (const Note& note : notes) {
        const double place = timbre(note.voice).place;
        // The squares of both sides add up to 1, so that a voice keeps its power wherever it sits:
        // at 0.2 they are 0.63 and 0.77.
        const auto left = float(std::sqrt((1 - place) / 2)), right = float(std::sqrt((1 + place) / 2));
        const auto start = std::size_t(note.start * kRate);
        const Channel samples = play(note, chance);
        for (std::size_t i = 0; i < samples.size(); ++i) {
            // In a loop of 88200 samples, sample 90000 lands at 1800. A note that rings longer
            // than the loop goes round more than once.
            mix[0][(start + i) % size] += samples[i] * left;
            mix[1][(start + i) % size] += samples[i] * right;
        }
    }
    for (int side = 0; side < 2; ++side) {
        const Channel back = echo(mix[side], room.size, side * 23);
        for (std::size_t i = 0; i < size; ++i) mix[side][i] += float(room.echo) * back[i];
    }
    return mix;
}

void setLoudness(std::vector<Channel>& sound, double level)
{
    const auto gain = float(std::pow(10, (level - loudness(sound)) / 20));
    // Tanh hardly changes quiet samples and bends loud ones to stay within −1 and 1: 0.2 becomes
    // 0.197, and 2 becomes 0.96.
    for (Channel& channel : sound)
        for (float& sample : channel) sample = std::tanh(sample * gain);
    // Bending the peaks costs loudness, so it is measured again. Silence ends here too, at about
    // −88 dB, which no gain can raise.
    if (loudness(sound) < level - 1) throw std::runtime_error("its peaks are too high for a sound as loud as this");
}
