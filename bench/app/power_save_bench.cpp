// The black power-save screen on a tall phone. The game plays on behind it for hours.
#include "bench/Bench.h"
#include "bench/Game.h"
#include "desktop/Hand.h"
#include "engine/graphics/Renderer.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

using namespace engine;

namespace {

constexpr Size kLongScreen{720, 1600};

void play(const std::string& lines)
{
    desktop::Hand hand;
    if (!hand.readLines(lines)) std::abort();
    for (hand.act(Clock::seconds()); !hand.hasEnded(); hand.act(Clock::seconds())) Director::tick();
    if (hand.getMissed() > 0) std::abort();
}

void savePower()
{
    Renderer::drawEveryFrame(false);
    play("player mid\ndismiss\nwait 8\ntap btn_option\ntap slot_settings\ntap btn_power_save\nwait 2");
    Renderer::drawEveryFrame(true);
}

const bench::Figure calls("power saving: draw calls", 40, "calls", [] {
    const bench::Game game(View::Output::Picture, "mid", kLongScreen);
    savePower();
    Director::tick();
    return Renderer::getDrawCalls();
});

const bench::Figure seconds("power saving: processor time for a second of play", 15, "ms", [] {
    constexpr int kSeconds = 10;
    setenv("LP_NO_RAST", "1", 1);  // painting is the graphics card's work
    const bench::Game game(View::Output::Picture, "mid", kLongScreen);
    savePower();
    double least = INFINITY;  // if another part takes longer, the machine was busy
    for (int part = 0; part < 6; ++part) least = std::min(least, bench::threadSecondsOnce([] { play("wait " + toText(kSeconds)); }));
    return 1000 * least / kSeconds;
});

}  // namespace
