/*
 * Checks playback, ids, volumes and finish listeners of Audio, first without a device and then
 * with SDL_mixer. The tests on Sounds move time by hand and see results in the next frame; those
 * on Mixer wait for the mixer's thread and also ask SDL_mixer directly what is playing. Both use
 * generated WAV files in a temporary folder, and noted() collects the finished sounds. Audio is
 * shared by the whole program, so the fixtures set it up and reset it around each test.
 */
#include "engine/audio/Audio.h"
#include "desktop/Folders.h"
#include "engine/audio/AudioDevice.h"
#include "engine/storage/Files.h"
#include "tests/RealTime.h"
#include "tests/TemporaryFolder.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <cstdlib>

using namespace engine;

namespace {

/// A WAV file that rises to a constant level.
std::string waveFile(int milliseconds)
{
    // Copies the bytes as they lie in memory, which matches the little-endian numbers of a WAV
    // file on a little-endian machine.
    const auto word = [](int value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    // 8000 samples a second with 2 bytes each make 16 bytes per millisecond. Two fill bytes of
    // 0x20 form one sample of 0x2020, which is 8224.
    std::string samples(std::size_t(milliseconds) * 16, '\x20');
    // The first 32 samples climb in steps of 256, because their low byte is 0 and their high byte
    // counts from 0 to 31. Starting at 8224 at once would be a click in the file itself.
    for (std::size_t at = 0; at < std::min<std::size_t>(samples.size(), 64); ++at) samples[at] = at % 2 ? char(at / 2) : '\0';
    const std::string format = "fmt " + word(16) + word(0x10001) + word(8000) + word(16000) + word(0x100002);
    // The 36 bytes are what follows the size field besides the samples: 4 for "WAVE", 24 for the
    // format block and 8 for the head of the data block.
    return "RIFF" + word(int(samples.size()) + 36) + "WAVE" + format + "data" + word(int(samples.size())) + samples;
}

class Sounds : public EngineTest {
public:
    Sounds()
    {
        Files::setAssetRoot(folder.path());
        folder.write("short.wav", waveFile(10));
        folder.write("long.wav", waveFile(60'000));
    }
    ~Sounds() override
    {
        // This body runs before folder is destroyed, so the device and the cache are given up
        // while the files still exist.
        Audio::useSilence(true);
        Audio::dropCache();
    }

    int noted(int id)
    {
        Audio::onFinish(id, [this](int ended, const std::string& file) { finished.emplace_back(ended, file); });
        return id;
    }

    /// Waits a moment first, because a second start of the same effect is ignored.
    static int playEffect(std::string_view file, float volume = 1)
    {
        // A repeat is refused after 0.07 s and accepted after 0.09 s, as a test below shows, so
        // 0.1 s is enough.
        Clock::advance(0.1);
        return Audio::playEffect(file, volume);
    }

    using Finished = std::vector<std::pair<int, std::string>>;
    Finished finished;
    TemporaryFolder folder;
};

/// The real mixer, with a device that plays nothing. It has its own thread, so these tests wait for the expected state.
class Mixer : public Sounds {
public:
    Mixer()
    {
        // SDL reads this variable when it opens its audio, so it has to be set before a sound can
        // open the device.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        Audio::useSilence(false);
    }

    /// The mixer can only jump to a position in this kind of file.
    void addTune(const std::string& file) { folder.write(file, Files::readText(desktop::contentFolder() + "/sound/music/splash.ogg")); }
    static double place() { return Mix_GetMusicPosition(nullptr); }
    static bool isOpen() { return SDL_WasInit(SDL_INIT_AUDIO) != 0; }
};

}  // namespace

TEST_F(Sounds, SoundsThatDoNotLoopFinishOnceInTheNextFrame)
{
    const int music = noted(Audio::playMusic("long.wav", true));
    const int effect = noted(playEffect("short.wav"));
    Audio::stop(noted(playEffect("short.wav")));
    EXPECT_TRUE(finished.empty());

    // Finished sounds are reported by the frame and not by the call that starts or stops them. The
    // stopped effect is not reported at all.
    frames();
    EXPECT_EQ(finished, (Finished{{effect, "short.wav"}}));
    frames(5);
    EXPECT_EQ(finished.size(), 1u);
    EXPECT_TRUE(Audio::isLooping(music));
    EXPECT_FALSE(Audio::isPlaying(effect));
}

TEST_F(Sounds, NewMusicStopsTheOldAndIdsOfEndedSoundsAreIgnored)
{
    const int old = noted(Audio::playMusic("long.wav", false));
    const int next = Audio::playMusic("long.wav", true, 7);
    EXPECT_GT(next, old);
    // These are an id that has ended, the value for a failed start and an id that was not given
    // out yet. Listeners for them must not be called either.
    for (const int stale : {old, -1, next + 1}) {
        Audio::setVolume(noted(stale), 0.5f);
        Audio::stop(stale);
        EXPECT_EQ(Audio::getVolume(stale), 0);
    }
    frames(2);
    EXPECT_TRUE(finished.empty());
    EXPECT_EQ(Audio::getVolume(next), 1);

    Audio::setVolume(next, -3);
    EXPECT_EQ(Audio::getVolume(next), 0);
    EXPECT_TRUE(Audio::isPlaying(next));
    EXPECT_EQ(Audio::playEffect("missing.ogg"), -1);
    EXPECT_EQ(Audio::playMusic("missing.ogg", true), -1);
}

TEST_F(Sounds, APauseAffectsOnlyCurrentSounds)
{
    const int held = noted(playEffect("short.wav"));
    Audio::pauseAll();
    const int later = noted(playEffect("short.wav"));
    frames(3);
    // The pause holds what was playing when it was called; an effect started afterwards runs and
    // finishes as usual.
    EXPECT_EQ(finished, (Finished{{later, "short.wav"}}));

    Audio::resumeAll();
    frames();
    EXPECT_EQ(finished.back().first, held);
}

TEST_F(Sounds, AListenerMayStopAndStartSounds)
{
    const int first = playEffect("short.wav");
    const int second = noted(playEffect("short.wav"));
    // Both effects end in the same frame. The listener of the first stops the second before its
    // turn, so that one is not reported, and the effect started here has to wait for the next
    // frame.
    Audio::onFinish(first, [&](int, const std::string&) {
        Audio::stop(second);
        noted(playEffect("long.wav"));
    });
    frames();
    EXPECT_TRUE(finished.empty());
    frames();
    EXPECT_EQ(finished, (Finished{{second + 1, "long.wav"}}));
}

TEST_F(Sounds, AnEffectThatHasJustBegunIsNotStartedAgain)
{
    const int first = playEffect("short.wav");
    EXPECT_EQ(Audio::playEffect("short.wav"), -1);
    // The limit applies to each file separately, and a refused start uses up no id: the accepted
    // ones get first, first + 1 and first + 2.
    EXPECT_EQ(Audio::playEffect("long.wav"), first + 1);
    Clock::advance(0.07);
    EXPECT_EQ(Audio::playEffect("short.wav"), -1);
    Clock::advance(0.02);
    EXPECT_EQ(Audio::playEffect("short.wav"), first + 2);
    EXPECT_EQ(Audio::playEffect("short.wav"), -1) << "an echo of the last one";
}

TEST_F(Mixer, SixtyFourEffectsCanPlayAtOnceAndOutliveTheCache)
{
    Audio::playMusic("long.wav", true);
    int last = -1;
    for (int i = 0; i < 64; ++i) last = playEffect("long.wav", 0.5f);
    EXPECT_GE(last, 0);
    // playEffect has moved the clock on, so this is refused for want of a free channel and not as
    // a repeat.
    EXPECT_EQ(playEffect("long.wav"), -1);
    // The channels are still reading the samples, which must therefore stay in memory until they
    // end.
    Audio::dropCache();
    ASSERT_TRUE(waitUntil([] { return Mix_Playing(-1) == 64; }));
    EXPECT_EQ(Mix_Volume(63, -1), MIX_MAX_VOLUME / 2);

    Audio::stop(last);
    const int next = noted(playEffect("short.wav"));
    ASSERT_TRUE(waitUntil([&] { return !finished.empty(); }));
    EXPECT_EQ(finished, (Finished{{next, "short.wav"}}));
    EXPECT_EQ(Mix_Playing(-1), 63);
}

TEST_F(Mixer, SoundsStartedDuringAPauseArePlayedToTheirEnd)
{
    Audio::playMusic("long.wav", true);
    const int held = playEffect("long.wav");
    ASSERT_TRUE(waitUntil([] { return Mix_Playing(-1) == 1; }));
    Audio::pauseAll();
    EXPECT_TRUE(Mix_PausedMusic());
    EXPECT_EQ(Mix_Paused(-1), 1);

    // Stopping the held effect frees a channel that was paused. The new sounds must finish without
    // resumeAll, even if one of them gets that channel.
    Audio::stop(held);
    noted(Audio::playMusic("short.wav", false));
    noted(playEffect("short.wav"));
    EXPECT_TRUE(waitUntil([&] { return finished.size() == 2; }));
}

TEST_F(Mixer, ADamagedFileIsRefusedOrEndsAtOnce)
{
    folder.write("damaged.ogg", "OggS and no more");
    folder.write("empty.ogg", "");
    for (const char* file : {"damaged.ogg", "empty.ogg"}) {
        EXPECT_EQ(Audio::playMusic(file, true), -1);
        noted(playEffect(file));
    }
    EXPECT_TRUE(waitUntil([&] { return finished.size() == 2; }));
    // Each file was tried as music and as an effect, yet it is reported just once. The effects do
    // get an id, and their listeners hear that they have ended.
    EXPECT_EQ(warnings().size(), 2u);
}

TEST_F(Mixer, EverySampleSoundCanBeHeard)
{
    Audio::preloadEffect("short.wav");
    int sounds = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(desktop::contentFolder() + "/sound")) {
        if (file.path().extension() != ".ogg") continue;
        const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(Mix_LoadWAV(file.path().c_str()), &Mix_FreeChunk);
        ASSERT_TRUE(chunk) << file;
        // Mix_LoadWAV converts to the format of the open mixer, read here as 16-bit samples; alen
        // counts bytes, hence the division by 2.
        const std::span samples(reinterpret_cast<const std::int16_t*>(chunk->abuf), chunk->alen / 2);
        const int peak = std::ranges::max(samples);
        EXPECT_GT(peak, 2000) << file;
        EXPECT_LT(peak, 32767) << file;
        const bool isMusic = file.path().parent_path().filename() == "music";
        EXPECT_TRUE(isMusic || std::abs(samples.back()) < 100) << file << " breaks off with a click";
        ++sounds;
    }
    // Without this the test would pass on a folder with no sounds in it.
    EXPECT_GT(sounds, 0);
}

TEST_F(Mixer, ATrackContinuesWhereItWasStopped)
{
    addTune("tune.ogg");
    for (const bool loops : {true, false}) {
        Audio::playMusic("tune.ogg", loops);
        ASSERT_TRUE(waitUntil([] { return place() > 0.2; }));
        Audio::playMusic("long.wav", true);
        EXPECT_LT(place(), 0.2);
        Audio::playMusic("tune.ogg", loops);
        // Looping music goes on from the place where the other track replaced it, while music that
        // plays once starts from the beginning.
        EXPECT_EQ(place() > 0.2, loops);
        Audio::dropCache();
    }
}

TEST_F(Mixer, ATrackThatWasStoppedAtItsVeryEndBeginsAgain)
{
    addTune("tune.ogg");
    const auto device = openMixerAudio();
    ASSERT_TRUE(device->startMusic(0, "tune.ogg", true, 1, 0));
    // The length is that of the current music, so it must be read before the stop. Used as a
    // starting position, it leaves nothing to play, and the start must succeed all the same.
    const double end = Mix_MusicDuration(nullptr);
    device->stop(0);
    EXPECT_TRUE(device->startMusic(1, "tune.ogg", true, 1, end));
}

TEST_F(Mixer, TheDeviceIsClosedDuringARestAndMusicWaits)
{
    addTune("tune.ogg");
    const int music = noted(Audio::playMusic("tune.ogg", true, 0.5f));
    const int effect = noted(playEffect("long.wav"));
    ASSERT_TRUE(waitUntil([] { return place() > 0.2; }));
    // The second round begins with music that has already been resumed once, so its place must
    // survive that as well. The effect is reported as finished during the first rest and must not
    // be reported again.
    for (int night = 0; night < 2; ++night) {
        Audio::rest();
        EXPECT_FALSE(isOpen());
        frames(2);
        EXPECT_EQ(finished, (Finished{{effect, "long.wav"}}));
        playEffect("short.wav");
        EXPECT_TRUE(Audio::isPlaying(music));

        Audio::wake();
        ASSERT_TRUE(isOpen());
        EXPECT_TRUE(Mix_PlayingMusic());
        EXPECT_GT(place(), 0.2);
        EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);
    }
    noted(playEffect("short.wav"));
    EXPECT_TRUE(waitUntil([&] { return finished.size() == 2; }));

    Audio::rest();
    const int next = Audio::playMusic("short.wav", true);
    Audio::stop(next);
    Audio::wake();
    EXPECT_FALSE(Mix_PlayingMusic()) << "sounds stopped in the meantime stay stopped";
}

TEST_F(Mixer, ADeviceThatIsInUseOrUnpluggedIsOpenedAgainLater)
{
    addTune("tune.ogg");
    const int music = Audio::playMusic("tune.ogg", true);
    Audio::rest();
    // SDL has no driver of this name, so opening fails as it would without a usable device. The
    // music is still counted as playing, and the effect ends in the next frame as in silence.
    setenv("SDL_AUDIODRIVER", "none at all", 1);
    Audio::wake();
    noted(playEffect("long.wav"));
    frames();
    EXPECT_EQ(finished.size(), 1u);
    EXPECT_TRUE(Audio::isPlaying(music));
    EXPECT_FALSE(isOpen());

    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Audio::playMusic("tune.ogg", true);
    ASSERT_TRUE(isOpen());
    ASSERT_TRUE(waitUntil([] { return place() > 0.2; }));

    SDL_Event unplugged{.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2}};
    SDL_PushEvent(&unplugged);
    const int effect = playEffect("long.wav");
    EXPECT_TRUE(waitUntil([] { return Mix_Playing(-1) == 1; }));
    EXPECT_TRUE(Audio::isPlaying(effect));
    EXPECT_GT(place(), 0.2);
}

TEST_F(Mixer, SoundsThatAreCutOffDoNotClick)
{
    const std::string recording = folder.path() + "/recording";
    // This driver writes the sound to a file instead of playing it, which lets the test examine
    // the finished mix.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", recording.c_str(), 1);
    const auto hear = [&] {
        // Waits until this many more bytes are recorded, so that each change below has time to
        // show in the file before the next.
        constexpr std::uintmax_t kMoment = 30'000;
        const auto heard = std::filesystem::file_size(recording);
        ASSERT_TRUE(waitUntil([&] { return std::filesystem::file_size(recording) > heard + kMoment; }));
    };
    const int music = Audio::playMusic("long.wav", true, 0.5f);
    const int effect = playEffect("long.wav", 0.5f);
    ASSERT_TRUE(waitUntil([] { return Mix_Playing(-1) == 1; }));
    hear();
    Audio::setVolume(effect, 0);
    hear();
    // The music at half volume gives 4112 and the effect at full volume 8224, together 12336,
    // which is why the peak below must exceed 10000. Cutting the effect off at once would be a
    // step of 8224, far above the 500 allowed.
    Audio::setVolume(effect, 1);
    hear();
    Audio::pauseAll();
    hear();
    Audio::resumeAll();
    hear();
    Audio::stop(effect);
    hear();
    Audio::stop(music);
    hear();
    Audio::playMusic("long.wav", true);
    hear();
    Audio::rest();

    const std::string bytes = Files::readText(recording);
    const std::span samples(reinterpret_cast<const std::int16_t*>(bytes.data()), bytes.size() / 2);
    int loudest = 0, steepest = 0;
    for (std::size_t at = 2; at < samples.size(); ++at) {
        loudest = std::max<int>(loudest, samples[at]);
        steepest = std::max(steepest, std::abs(samples[at] - samples[at - 2]));  // in the same channel
    }
    EXPECT_GT(loudest, 10'000);
    EXPECT_LT(steepest, 500);
    EXPECT_LT(std::abs(samples.back()), 300) << "it was closed in the middle of a wave";
}

TEST_F(Mixer, RequestedSilenceLastsAfterARest)
{
    Audio::useSilence(true);
    const int music = Audio::playMusic("long.wav", true);
    Audio::rest();
    Audio::wake();
    EXPECT_TRUE(Audio::isPlaying(music));
    EXPECT_FALSE(isOpen());
}

TEST_F(Mixer, WithoutADeviceTheGameIsSilent)
{
    setenv("SDL_AUDIODRIVER", "none at all", 1);
    // The file lasts a minute, so it can only finish within a frame if nothing really plays it.
    noted(playEffect("long.wav"));
    frames();
    EXPECT_EQ(finished.size(), 1u);
}
