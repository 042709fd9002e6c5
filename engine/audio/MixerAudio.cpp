/*
 * Plays sounds through SDL_mixer. Music is kept compressed and decoded while it plays, whereas
 * effects are decoded whole by the Decoder's thread and cached as futures. An effect that isn't
 * decoded yet takes a channel and waits; poll() starts it in a later frame. Stops, pauses and
 * jumps in volume go through SoftCuts. The mixer runs on its own thread, so the order in which
 * music, its bytes and chunks are released matters.
 */
#include "engine/audio/AudioDevice.h"
#include "engine/audio/SoftCuts.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine {

namespace {

constexpr int kSampleRate = 44100;
constexpr int kBufferSamples = 1024;
constexpr int kRise = 600;                 // milliseconds of fade-in when music continues
constexpr int kStep = MIX_MAX_VOLUME / 8;  // a change of volume that sounds like a cut

using Bytes = std::vector<std::uint8_t>;
using Chunk = std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)>;
using Effect = std::shared_future<Chunk>;  ///< shared by the cache and by each channel that plays it

SDL_RWops* readerOf(const Bytes& bytes) { return SDL_RWFromConstMem(bytes.data(), int(bytes.size())); }

int mixerVolume(float volume) { return int(std::lround(volume * MIX_MAX_VOLUME)); }

/// Decodes effects on its own thread, one after the other.
class Decoder {
public:
    // The job at hand is finished, and those still queued are dropped.
    ~Decoder()
    {
        {
            const std::lock_guard lock(mutex_);
            isStopping_ = true;
        }
        wake_.notify_one();
        thread_.join();
    }

    Effect decode(const std::string& file)
    {
        // The file is read here, on the caller's thread; only decoding is left to the worker. The
        // job owns the bytes, because the reader just points to them.
        std::packaged_task<Chunk()> job([file, bytes = Files::readBytes(file)] {
            Chunk chunk(Mix_LoadWAV_RW(readerOf(bytes), 1), &Mix_FreeChunk);
            if (!chunk) log::once("sound %s is damaged", file);
            return chunk;
        });
        Effect effect = job.get_future();
        const std::lock_guard lock(mutex_);
        jobs_.push_back(std::move(job));
        wake_.notify_one();
        return effect;
    }

private:
    void work()
    {
        for (;;) {
            std::unique_lock lock(mutex_);
            wake_.wait(lock, [this] { return isStopping_ || !jobs_.empty(); });
            if (isStopping_) break;
            auto job = std::move(jobs_.front());
            jobs_.pop_front();
            // Unlocked during the work, so that decode() never waits for a sound to be decoded.
            lock.unlock();
            job();
        }
        SDL_TLSCleanup();  // the library frees error texts only for threads that it has started
    }

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::packaged_task<Chunk()>> jobs_;
    bool isStopping_ = false;
    std::thread thread_{[this] { work(); }};
};

/// Notices unplugged headphones. The library reports them on any thread.
class UnpluggedWatch {
public:
    UnpluggedWatch() { SDL_AddEventWatch(&look, this); }
    ~UnpluggedWatch() { SDL_DelEventWatch(&look, this); }

    std::atomic<bool> isSeen = false;

private:
    static int look(void* watch, SDL_Event* event)
    {
        const SDL_AudioDeviceEvent& device = event->adevice;  // its number is 0 unless it was in use
        if (event->type == SDL_AUDIODEVICEREMOVED && !device.iscapture && device.which != 0)
            static_cast<UnpluggedWatch*>(watch)->isSeen = true;
        return 0;
    }
};

/// Closes the device. It is its owner's first member, so that all sounds and the decoder are destroyed before it.
struct OpenMixer {
    ~OpenMixer()
    {
        Mix_CloseAudio();
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
};

class MixerAudio : public AudioDevice {
public:
    ~MixerAudio() override
    {
        cuts_.soften([] {
            Mix_HaltMusic();
            Mix_HaltChannel(-1);
        });
        // isNew() turns false when the mixer has taken the cut; without this wait, the device
        // would close before the fade-out. The limit is there in case the mixer no longer runs.
        for (int i = 0; i < kLongestWait && cuts_.isNew() && !isLost(); ++i) SDL_Delay(1);
    }

    bool startMusic(int id, const std::string& file, bool loop, float volume, double from) override
    {
        // Audio stops the previous track first, so no music still reads the bytes that are
        // replaced here.
        musicFile_ = Files::readBytes(file);
        music_.reset(Mix_LoadMUS_RW(readerOf(musicFile_), 1));
        Mix_VolumeMusic(mixerVolume(volume));
        const auto play = [&](double place) {
            return music_ && Mix_FadeInMusicPos(music_.get(), loop ? -1 : 0, place > 0 ? kRise : 0, place) == 0;
        };
        if (!play(from) && !play(0)) {  // the very end can't be reached
            log::once("sound %s is damaged", file);
            music_.reset();
            return false;
        }
        Mix_ResumeMusic();  // the previous track may have been stopped while it was paused
        musicId_ = id;
        return true;
    }

    // The library answers -1 if it can't tell the position; that becomes the beginning.
    double getMusicPlace() override { return std::max(0.0, Mix_GetMusicPosition(music_.get())); }

    void startEffect(int id, const std::string& file, float volume) override
    {
        preload(file);
        const int number = channelOf(kFree);
        // The channel shares the chunk with the cache, so dropCache() can't free it while it
        // plays.
        channels_.at(number) = {id, cache_.at(file)};
        Mix_Volume(number, mixerVolume(volume));
        startWhenReady(number);
    }

    void stop(int id) override
    {
        if (id == musicId_) {
            // The music goes before its bytes, which the mixer may still be reading.
            cuts_.soften([this] { music_.reset(); });
            musicFile_ = {};
            return;
        }
        const int number = channelOf(id);
        // An effect that has ended or hasn't begun has no wave to cut. The chunk is released only
        // after the channel is halted.
        if (Mix_Playing(number)) cuts_.soften([number] { Mix_HaltChannel(number); });
        channels_.at(number) = {};
    }

    void setVolume(int id, float volume) override
    {
        const auto change = [this, id](int level) { return id == musicId_ ? Mix_VolumeMusic(level) : Mix_Volume(channelOf(id), level); };
        const int level = mixerVolume(volume);
        // A level of -1 only asks. A difference of 16 out of 128 counts as a cut: from 1 to 0.9 is
        // 128 to 115 and is set directly, from 1 to 0.8 is 128 to 102 and is softened.
        if (std::abs(change(-1) - level) < kStep)
            change(level);
        else
            cuts_.soften([&] { change(level); });
    }

    void setPaused(int id, bool paused) override
    {
        // An effect that still waits for the decoder has nothing to pause yet. It stays silent,
        // because Audio doesn't poll paused sounds, and poll() is what starts it.
        cuts_.soften([&] {
            if (id == musicId_)
                paused ? Mix_PauseMusic() : Mix_ResumeMusic();
            else
                paused ? Mix_Pause(channelOf(id)) : Mix_Resume(channelOf(id));
        });
    }

    bool poll(int id) override
    {
        if (id == musicId_) return Mix_PlayingMusic();
        const int number = channelOf(id);
        startWhenReady(number);
        // A waiting effect hasn't ended. A damaged one has: startWhenReady() clears its flag but
        // plays nothing.
        return channels_.at(number).waits || Mix_Playing(number);
    }

    void preload(const std::string& file) override
    {
        if (!cache_.contains(file)) cache_.emplace(file, decoder_.decode(file));
    }

    void dropCache() override { cache_.clear(); }

    bool isLost() const override { return unplugged_.isSeen; }

private:
    static constexpr int kFree = -1;
    static constexpr int kLongestWait = 50;  ///< milliseconds; twice the length of a buffer

    struct Channel {
        int id = kFree;
        Effect effect;
        bool waits = true;  ///< for the decoder
    };

    // Gives 64, which at() rejects, if no channel has the id.
    int channelOf(int id) const { return int(std::ranges::find(channels_, id, &Channel::id) - channels_.begin()); }

    void startWhenReady(int number)
    {
        Channel& channel = channels_.at(number);
        // A wait of 0 seconds only asks whether the chunk is ready, so the frame isn't held up.
        if (!channel.waits || channel.effect.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        channel.waits = false;
        if (const Chunk& chunk = channel.effect.get()) Mix_PlayChannel(number, chunk.get(), 0);
    }

    OpenMixer mixer_;
    SoftCuts cuts_;
    UnpluggedWatch unplugged_;
    std::unordered_map<std::string, Effect> cache_;
    std::array<Channel, kEffectsAtOnce> channels_;
    Bytes musicFile_;  ///< still compressed; the mixer decodes it while it plays
    // Declared after its bytes, so that it is destroyed before them.
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music_{nullptr, &Mix_FreeMusic};
    int musicId_ = -1;
    Decoder decoder_;
};

}  // namespace

std::unique_ptr<AudioDevice> openMixerAudio()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        Mix_Init(MIX_INIT_OGG | MIX_INIT_MP3);  // otherwise, the decoder's thread and ours would both load them on first use
        // Only the rate may differ from the request: SoftCuts reads the output as pairs of 16-bit
        // samples.
        if (Mix_OpenAudioDevice(kSampleRate, AUDIO_S16SYS, 2, kBufferSamples, nullptr, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE) == 0) {
            Mix_AllocateChannels(AudioDevice::kEffectsAtOnce);
            return std::make_unique<MixerAudio>();
        }
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    log::writeOnce(log::Level::Info, format("no sound device: %s", SDL_GetError()));
    return nullptr;
}

}  // namespace engine
