/*
 * Runs frames of length 0, a millisecond apart, until the work is done, the game ends or 30
 * seconds have passed.
 */
#include "desktop/Workers.h"

#include "engine/scene/Director.h"
#include "engine/storage/Pack.h"

#include <chrono>
#include <thread>

using namespace engine;
using namespace std::chrono_literals;

namespace desktop {

void waitForWorkers(const Callback<bool()>& isBusy)
{
    const auto mustWait = [&] { return (Pack::pending() > 0 || isBusy()) && !Director::isEnding() && !Director::areFramesStopped(); };
    if (!mustWait()) return;
    const auto givenUp = std::chrono::steady_clock::now() + 30s;
    // Asked again after each step, because a frame can fetch the last result.
    while (mustWait() && std::chrono::steady_clock::now() < givenUp) {
        std::this_thread::sleep_for(1ms);
        Director::step(0);
    }
}

}  // namespace desktop
