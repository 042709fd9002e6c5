#include "bench/Bench.h"
#include "desktop/Folders.h"
#include "engine/audio/Audio.h"
#include "engine/storage/Files.h"

#include <cstdlib>

using namespace engine;

namespace {

/// Opens the mixer with a device that plays nothing.
void openMixer()
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Files::setAssetRoot(desktop::contentFolder());
    Audio::preloadEffect("sound/effect/tap.ogg");
}

const bench::Figure preload("audio: 200 effects preloaded in one frame", 16, "ms", [] {
    openMixer();
    return 1e3 * bench::secondsOnce([] {
               for (int i = 0; i < 200; ++i) {
                   Audio::dropCache();
                   Audio::preloadEffect("sound/effect/popup.ogg");
               }
           });
});

const bench::Figure effect("audio: an effect is started", 50, "µs", [] {
    openMixer();
    return bench::microseconds([] { Audio::stop(Audio::playEffect("sound/effect/tap.ogg")); });
});

}  // namespace
