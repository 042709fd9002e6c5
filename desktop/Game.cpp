#include "desktop/Game.h"

#include "app/GameApplication.h"
#include "app/GameEvents.h"
#include "app/LanguageManager.h"
#include "desktop/DataFolder.h"
#include "desktop/Hand.h"
#include "desktop/LocalServer.h"
#include "desktop/Report.h"
#include "desktop/Scenes.h"
#include "desktop/Store.h"
#include "desktop/Surroundings.h"
#include "desktop/Workers.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/graphics/Renderer.h"
#include "engine/net/Http.h"
#include "engine/scene/Director.h"
#include "engine/storage/Config.h"
#include "net/FailedRequests.h"
#include "scenes/KorvoSceneController.h"
#include "server/Staff.h"

#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace desktop {
namespace {

constexpr std::string_view kTitle = "Brask";
constexpr std::int64_t kSeededDate = 1'709'726'400;  // Wednesday 2024-03-06, noon UTC
constexpr double kSecondsWithoutDisplay = 20;
constexpr std::string_view kFightWithoutDisplay = "player mid\ndismiss\ntap UIChallengeBoss within 200\nwait BossHPBar\nwait 5";
constexpr double kSecondsBetweenPresses = 0.25;
constexpr double kSlack = 1e-4;  // for rounding errors when frames add up to a time

volatile std::sig_atomic_t interrupted = 0;

/// The first Ctrl-C ends the game properly, the second at once. Closing the terminal counts as a Ctrl-C.
void catchInterrupts()
{
    const auto end = [](int caught) {
        interrupted = 1;
        std::signal(caught, SIG_DFL);
    };
    for (const int kind : {SIGINT, SIGTERM, SIGHUP}) {
        if (std::signal(kind, end) == SIG_IGN) std::signal(kind, SIG_IGN);  // for nohup
    }
}

bool openView(const Options& options)
{
    using enum View::Output;
    if (View::isOpen()) return true;
    View::setOutput(options.window ? Window : options.drawing ? Picture : Nothing, options.size);
    View::keepShape(options.window);
    return View::open(kTitle);
}

bool openWindow(const Options& options) { return (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY")) && openView(options); }

/// Plays a boss fight, unless the options say what to play.
void playIntoPicture(Options& options, Hand& hand)
{
    options.window = false;
    options.fast = true;
    if (options.shot.empty()) options.shot = "play.png";
    if (hand.isWalk()) return;
    if (options.saysWhatToPlay()) {
        if (options.seconds == 0) options.seconds = kSecondsWithoutDisplay;
        log::info("no display: playing %g seconds into a picture", options.seconds);
    } else {
        hand.readLines(kFightWithoutDisplay);
        log::info("no display: playing a boss fight into a picture");
    }
}

void ignoreSoundError(const char*, int, const char*, int, const char*, ...) {}

/// Without a sound device, the system's sound library would otherwise print eight lines at each try.
void silenceSoundLibrary()
{
    const auto setWriter = reinterpret_cast<int (*)(decltype(&ignoreSoundError))>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
    if (setWriter) setWriter(&ignoreSoundError);
}

int warningsSoFar() { return log::count(log::Level::Warning) + log::count(log::Level::Error); }

void retryAtOnce()
{
    if (auto* failed = FailedRequests::getInstance()->first()) Events::send(event::kRetryRequest, failed);
}

/// A walk names its player, and has the same random numbers and date every time.
bool prepareWalk(Options& options, const Hand& hand)
{
    if (!hand.isWalk()) return true;
    const auto words = split(hand.getPlayer(), " ");
    if (!words.empty() && options.player.empty()) options.player = words.front();
    if (std::ranges::count(words, "staff") > 0) options.staff = true;
    if (options.fast && !options.seed) options.seed = 1;
    if (options.language.empty()) options.language = "en";
    if (options.player.empty() || server::savedPlayer(options.player)) return true;
    log::error("there is no saved player %s", options.player);
    return false;
}

/// Runs the frames until something ends the game.
class Run {
public:
    Run(const Options& options, Hand& hand, server::Server* server) : options_(options), hand_(hand), server_(server) {}

    void play()
    {
        while (!interrupted && !hasArrived() && !isTimeUp() && !hand_.hasEnded()) {
            if (options_.losesAnswers && hand_.isWalk()) retryAtOnce();
            hand_.act(getSeconds() + kSlack);
            if (logsInByItself()) pressOn();
            // A scene that was created in one frame runs in the next.
            const bool sceneIsMade = options_.untilScene != 0 && runningScene() == options_.untilScene;
            const auto framesBefore = Director::getStats().frames;
            const auto began = std::chrono::steady_clock::now();
            if (!Director::tick()) return;
            if (Director::getStats().frames != framesBefore) {
                if (options_.report)
                    report_.addFrame(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - began).count());
                arrived_ = sceneIsMade && isSceneOpen(options_.untilScene);
            }
            if (warnedAt_.empty() && warningsSoFar() > 0 && hand_.getMissed() == 0) warnedAt_ = hand_.getLine();
            wait();
        }
        hand_.act(getSeconds() + kSlack);  // for a picture at the very end
    }

    bool hasArrived() const { return arrived_; }
    std::string getReport() const { return report_.text(runningScene(), getSeconds(), server_); }
    const std::string& getWarnedLine() const { return warnedAt_; }  ///< the hand's line at the first warning

private:
    double getSeconds() const { return Clock::seconds() - start_; }
    bool isTimeUp() const { return options_.seconds > 0 && getSeconds() + kSlack >= options_.seconds; }

    bool logsInByItself()
    {
        hasPlayed_ = hasPlayed_ || KorvoSceneController::getInstance()->IsPlayScene();
        if (!hand_.getPlayer().empty()) return false;
        return (options_.untilScene != 0 && options_.actions.empty()) || (!options_.player.empty() && !hasPlayed_);
    }

    void pressOn()
    {
        if (getSeconds() < nextPress_) return;
        nextPress_ = getSeconds() + kSecondsBetweenPresses;
        pressThroughBoot();
    }

    void wait() const
    {
        if (!options_.fast) return Director::waitForFrame();
        waitForWorkers([this] { return !options_.server.empty() && HttpClient::pending() > 0; });
    }

    const Options& options_;
    Hand& hand_;
    server::Server* server_;
    Report report_;
    double start_ = Clock::seconds();
    double nextPress_ = 0;
    std::string warnedAt_;
    bool arrived_ = false;
    bool hasPlayed_ = false;
};

/// Saves the last picture and prints the report. False if the run has failed.
bool conclude(const Options& options, const Run& run, const Hand& hand)
{
    const bool missedScene = options.untilScene != 0 && !run.hasArrived();
    if (missedScene)
        log::error("scene %s was not reached; the game is in scene %s", nameOfScene(options.untilScene), nameOfScene(runningScene()));
    const bool missedShot = !options.shot.empty() && !saveShot(options.shot);
    const bool hasWarned = hand.isWalk() && !run.getWarnedLine().empty();
    const bool missedEnd = hand.isWalk() && !hand.hasEnded();
    if (hasWarned) log::error("%s: here the walk got its first warning", run.getWarnedLine());
    if (missedEnd) log::error("%s: the walk has not reached its end", hand.getLine());
    if (options.report) Renderer::drawFrame();
    if (options.report) std::puts(run.getReport().c_str());
    return !missedScene && !missedShot && !hasWarned && !missedEnd && hand.getMissed() == 0;
}

bool playGame(const Options& options, Hand& hand, server::Server* server)
{
    hand.setServer(server);
    hand.setShotFolder(options.shots);
    Renderer::drawEveryFrame(options.window || !hand.isWalk());
    Run run(options, hand, server);
    bool succeeded = false;
    Director::beforeEnd([&] { succeeded = conclude(options, run, hand); });  // also if the game or its window ends the run
    GameApplication::start();
    run.play();
    KorvoSceneController::closeApp();
    Director::end();
    Director::step(0);
    return succeeded;
}

}  // namespace

int play(Options options)
{
    Hand hand;
    if (!options.actions.empty() && !hand.read(options.actions)) return EXIT_FAILURE;
    catchInterrupts();
    if (options.window && !openWindow(options)) playIntoPicture(options, hand);
    if (!prepareWalk(options, hand)) return EXIT_FAILURE;
    const DataFolder folder(options);
    if (!folder.isUsable() || !openView(options)) return EXIT_FAILURE;

    if (options.fast) Clock::driveByHand(std::max(folder.getLastTime(), options.seed ? kSeededDate : Clock::unixTime()));
    if (options.seed) sharedRandom().seed(*options.seed);
    Audio::useSilence(options.fast || !options.window);
    silenceSoundLibrary();
    Surroundings surroundings(folder.getPath(), options.window);
    if (!surroundings.isUsable()) return EXIT_FAILURE;
    if (!options.server.empty()) useServer(options.server);
    if (!options.cdnKey.empty()) Config::addOverride("cdn.public.key", options.cdnKey);
    surroundings.getServer().setPackFolder(options.cdn);
    surroundings.getServer().setWelcome({server::savedPlayer(options.player).value_or(""), options.staff});
    Store::setAnswer(options.store);
    if (options.losesAnswers) surroundings.getServer().loseAnswersToChanges();
    if (options.slowLine) {
        auto functions = localServer(surroundings.getServer());
        functions.travel = slowLine(options.seed.value_or(1));
        Transport::use(std::make_unique<LocalTransport>(functions));
        hand.expectSlowLine();
    }
    Config::addOverride("option.menu", options.menu);
    Config::addOverride("language.remember", true);
    Config::addOverride("keep.screen.on", false);  // an unattended computer should lock itself
    useLanguage(options.language.empty() ? computersLanguage() : options.language);
    if (const auto language = LanguageManager::withCode(options.language)) LanguageManager::getInstance()->setLanguage(*language);

    const bool succeeded = playGame(options, hand, options.server.empty() ? &surroundings.getServer() : nullptr);
    folder.setLastTime(Clock::unixTime());
    Audio::useSilence(true);
    View::close();
    return succeeded ? EXIT_SUCCESS : EXIT_FAILURE;
}

}  // namespace desktop
