// Opens every screen of a late player twice, and measures the slowest frame from the first tap until the screen is complete.
// EACH=1 prints the results of every screen.
#include "app/GameController.h"
#include "bench/Bench.h"
#include "bench/Game.h"
#include "desktop/Hand.h"
#include "engine/graphics/Renderer.h"
#include "tests/screens/ScreenList.h"
#include "ui/UIController.h"

#include <malloc.h>
#include <algorithm>

#include <cstring>

using namespace engine;

namespace {

constexpr int kTours = 3;

/// The processor time of the slowest frame, in milliseconds. It includes the local server, but not the threads of the software driver,
/// which do the graphics card's work.
double walk(const std::string& lines)
{
    desktop::Hand hand;
    if (!hand.readLines(lines)) std::abort();
    double worst = 0;
    for (hand.act(Clock::seconds()); !hand.hasEnded(); hand.act(Clock::seconds()))
        worst = std::max(worst, 1000 * bench::threadSecondsOnce(Director::tick));
    if (hand.getMissed() > 0) std::abort();
    return worst;
}

double open(const ScreenWay& screen)
{
    std::string lines;
    for (const std::string& step : split(screen.way, " ")) lines += "tap " + step + "\n";
    Renderer::drawEveryFrame(true);
    const double worst = walk(lines + "wait 0.5");
    Renderer::drawEveryFrame(false);
    return worst;
}

void close()
{
    const auto isOpen = [] { return UIController::getInstance()->hasPopups() || desktop::findShown("BottomMenu"); };
    for (int press = 0; press < 8 && isOpen(); ++press) walk("back\nwait 0.5");
}

/// A graphics card has its own memory. The software driver gets it from the system page by page, which takes longer than everything else on
/// a virtual machine, so this allocates it in advance. It also avoids waiting for the driver's threads.
void standInForACard()
{
    constexpr std::size_t kBytes = 256 << 20;
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
    std::vector<char> memory(kBytes);
    explicit_bzero(memory.data(), memory.size());  // so that it isn't optimised away
    setenv("LP_NO_RAST", "1", 1);
}

/// The results for each screen's first opening, and then for its second.
std::vector<double> tour(View::Output output)
{
    if (output != View::Output::Nothing) standInForACard();
    const bench::Game game(output, "late");
    Renderer::drawEveryFrame(false);
    walk("player late\ndismiss\nwait 8");
    PlayHold stillness;
    stillness.take();
    Renderer::drawFrame();

    std::vector<double> times;
    for (const ScreenWay& screen : kScreens) {
        for (int visit = 0; visit < 2; ++visit) {
            times.push_back(open(screen));
            close();
        }
    }
    return times;
}

/// Every tour plays exactly the same frames in a new process, so if one takes longer than another, the machine was busy.
double slowestOpening(View::Output output)
{
    std::vector<double> times(2 * std::size(kScreens), INFINITY);
    for (int i = 0; i < kTours; ++i) {
        const auto measured = bench::apart([=] { return tour(output); });
        if (measured.size() != times.size()) std::abort();
        std::ranges::transform(times, measured, times.begin(), std::ranges::min);
    }
    for (std::size_t i = 0; std::getenv("EACH") && i < std::size(kScreens); ++i)
        std::printf("\n  %-24s %5.1f ms, then %5.1f ms", kScreens[i].name, times[2 * i], times[2 * i + 1]);
    const auto slowest = std::ranges::max_element(times);
    std::printf("\n  the slowest is %-43s ", kScreens[(slowest - times.begin()) / 2].name);
    return *slowest;
}

const bench::Figure logic("screens: the worst frame of any opening, without drawing", 16, "ms",
                          [] { return slowestOpening(View::Output::Nothing); });
const bench::Figure drawn("screens: the worst frame of any opening, drawn", 33, "ms", [] { return slowestOpening(View::Output::Picture); });

}  // namespace
