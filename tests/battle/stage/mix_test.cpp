#include "app/AudioManager.h"
#include "battle/stage/StageController.h"
#include "desktop/Folders.h"
#include "engine/audio/Audio.h"
#include "engine/audio/SilentAudio.h"
#include "tests/PlayerTest.h"

#include <SDL_mixer.h>

#include <cstdlib>
#include <limits>
#include <optional>

using namespace engine;

namespace {

struct Heard {
    std::string file;
    double from;
    double until = std::numeric_limits<double>::infinity();  ///< infinite if played to its end
};

/// Records the sounds and their times.
class Notes : public SilentAudio {
public:
    explicit Notes(std::vector<Heard>& sounds) : sounds_(sounds) {}

    bool startMusic(int, const std::string& file, bool, float, double) override
    {
        if (track_) sounds_[*track_].until = Clock::seconds();
        track_ = sounds_.size();
        sounds_.push_back({file, Clock::seconds()});
        return true;
    }
    void startEffect(int, const std::string& file, float) override { sounds_.push_back({file, Clock::seconds()}); }

private:
    std::vector<Heard>& sounds_;
    std::optional<std::size_t> track_;
};

/// The sum of all sounds, as the device would have to play it.
class Mix {
public:
    Mix(double begin, double seconds) : begin_(begin), samples_(std::size_t(seconds * kRate) * 2) {}

    void add(const Heard& heard)
    {
        const Chunk& chunk = decoded(heard.file);
        const std::span sound(reinterpret_cast<const std::int16_t*>(chunk->abuf), chunk->alen / 2);
        const std::size_t start = placeOf(heard.from), end = std::min(start + sound.size(), placeOf(heard.until));
        for (std::size_t at = start; at < end; ++at) samples_[at] += sound[at - start];
    }

    int clippedMilliseconds() const  ///< in which it can't
    {
        constexpr std::size_t kMillisecond = kRate / 1000 * 2;
        int count = 0;
        for (std::size_t at = 0; at + kMillisecond <= samples_.size(); at += kMillisecond)
            count += std::ranges::any_of(std::span(samples_).subspan(at, kMillisecond),
                                         [](int sample) { return std::abs(sample) > std::numeric_limits<std::int16_t>::max(); });
        return count;
    }

private:
    static constexpr int kRate = 44100;
    using Chunk = std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)>;

    std::size_t placeOf(double time) const { return std::size_t(std::min((time - begin_) * kRate, samples_.size() / 2.0)) * 2; }

    const Chunk& decoded(const std::string& file)
    {
        const auto found = chunks_.find(file);
        if (found != chunks_.end()) return found->second;
        return chunks_.emplace(file, Chunk(Mix_LoadWAV((desktop::contentFolder() + "/" + file).c_str()), &Mix_FreeChunk)).first->second;
    }

    double begin_;
    std::vector<int> samples_;  // for both channels
    std::unique_ptr<AudioDevice> mixer_ = openMixerAudio();
    std::map<std::string, Chunk> chunks_;
};

class FightSound : public PlayerTest {};

TEST_F(FightSound, ABusyFightIsNotLouderThanTheDeviceCanPlay)
{
    constexpr double kSeconds = 60;
    startAs("late");
    std::vector<Heard> sounds;
    Audio::useDevice(std::make_unique<Notes>(sounds));
    AudioManager::getInstance()->playBGM(StageController::getInstance()->getBGM(), true);
    const double begin = Clock::seconds();
    play(kSeconds);
    Audio::useSilence(true);
    ASSERT_GT(sounds.size(), 200u);

    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Mix mix(begin, kSeconds);
    for (const Heard& sound : sounds) mix.add(sound);
    EXPECT_LT(mix.clippedMilliseconds(), 5) << "a few hits may coincide by chance, which is inaudible";
}

}  // namespace
