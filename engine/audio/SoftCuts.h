#pragma once

#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdint>
#include <span>

namespace engine {

/// Prevents the click of a sound that is cut off in the middle of a wave: the mixer's last moment is played backwards and fades out, while
/// the next sound fades in.
class SoftCuts {
public:
    SoftCuts() { Mix_SetPostMix(&pass, this); }
    ~SoftCuts() { Mix_SetPostMix(nullptr, nullptr); }

    /// The mixer has its own thread, and may continue right before and right after the change.
    template <typename Change>
    void soften(Change change)
    {
        isNew_ = true;
        change();
        isNew_ = true;
    }

    bool isNew() const { return isNew_; }  ///< the latest cut hasn't reached the loudspeaker yet

private:
    struct Sample {
        std::int16_t left = 0, right = 0;
    };
    static constexpr int kLength = 441;  // 10 milliseconds

    static void pass(void* cuts, std::uint8_t* bytes, int count)
    {
        const std::span samples(reinterpret_cast<Sample*>(bytes), std::size_t(count) / sizeof(Sample));
        if (samples.size() >= kLength) static_cast<SoftCuts*>(cuts)->pass(samples);
    }

    void pass(std::span<Sample> samples)
    {
        const bool isCut = isNew_.exchange(false);
        for (int i = 0; isCut && i < kLength; ++i) {
            const Sample before = last_[kLength - 1 - i];
            const auto blend = [i](int from, int to) { return std::int16_t((from * (kLength - i) + to * i) / kLength); };
            samples[i] = {blend(before.left, samples[i].left), blend(before.right, samples[i].right)};
        }
        std::ranges::copy(samples.last(kLength), last_.begin());
    }

    std::array<Sample, kLength> last_;
    std::atomic<bool> isNew_ = false;
};

}  // namespace engine
