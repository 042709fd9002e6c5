#include "desktop/Game.h"

#include "app/GameApplication.h"
#include "app/LanguageManager.h"
#include "desktop/Hand.h"
#include "desktop/LocalServer.h"
#include "desktop/Phone.h"
#include "desktop/Report.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/net/Http.h"
#include "engine/scene/Director.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "net/QXServerManager.h"
#include "scenes/KorvoSceneController.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

using namespace engine;
namespace fs = std::filesystem;

namespace desktop {
namespace {

constexpr std::int64_t kFixedStart = 1'700'000'000;   // of the clock, in runs that repeat themselves
constexpr int kLanguages = 14;

bool hasDisplay()
{
    const auto isSet = [](const char* name) { return std::getenv(name) && *std::getenv(name); };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

fs::path homeFolder()
{
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return fs::path(data) / "brask";
    if (const char* home = std::getenv("HOME"); home && *home) return fs::path(home) / ".local/share/brask";
    return fs::current_path() / "brask";
}

/// The writable folder. Runs without a window leave nothing behind, unless a folder was named.
class DataFolder {
public:
    explicit DataFolder(const Options& options)
    {
        if (!options.data.empty()) path_ = fs::absolute(options.data);
        else if (options.window) path_ = homeFolder();
        else isTemporary_ = true;
        if (isTemporary_) {
            std::string name = (fs::temp_directory_path() / "brask.XXXXXX").string();
            if (mkdtemp(name.data())) path_ = name;
        }
        std::error_code error;
        fs::create_directories(path_, error);
    }
    ~DataFolder()
    {
        std::error_code error;
        if (isTemporary_) fs::remove_all(path_, error);
    }
    const fs::path& get() const { return path_; }

private:
    fs::path path_;
    bool isTemporary_ = false;
};

int languageOf(const std::string& code)
{
    for (int language = 0; language < kLanguages; ++language) {
        if (LanguageManager::getInstance()->getStrLocale(language) == code) return language;
    }
    return -1;
}

class Session {
public:
    explicit Session(const Options& options) : options_(options), data_(options) {}

    int run()
    {
        if (!options_.actions.empty() && !hand_.read(options_.actions)) return 2;
        prepare();
        if (!options_.language.empty() && (language_ = languageOf(options_.language)) < 0) {
            log::error("there is no language %s", options_.language);
            return 2;
        }
        GameApplication::start();
        start_ = Clock::seconds();
        while (!isOver()) frame();
        return finish();
    }

private:
    void prepare()
    {
        Files::setAssetRoot(CONTENT_FOLDER);
        Files::setWritablePath(data_.get().string());
        if (options_.fast) Clock::driveByHand(options_.seed ? kFixedStart : Clock::unixTime());
        if (options_.seed) sharedRandom().seed(*options_.seed);
        View::setOutput(options_.window ? View::Output::Window : options_.drawing ? View::Output::Picture : View::Output::Nothing, options_.size);
        if (!options_.window) Audio::useSilence(true);
        Host::use(makePhone(options_.window));
        if (options_.server.empty()) {
            server_ = std::make_unique<server::Server>((data_.get() / "server.json").string(), [] { return Clock::unixTime(); });
            Transport::use(std::make_unique<LocalTransport>(localServer(*server_)));
        } else {
            QXServerManager::getInstance()->setGameURL(options_.server);
        }
    }

    double time() const { return Clock::seconds() - start_; }
    int scene() const { return KorvoSceneController::getInstance()->getPlaySceneType(); }
    bool hasArrived() const { return options_.untilScene != 0 && scene() == options_.untilScene; }
    bool isOver() const { return Director::isEnding() || hasArrived() || (options_.seconds > 0 && time() >= options_.seconds); }

    void frame()
    {
        keepLanguage();
        hand_.act(time());
        const int before = Director::getStats().frames;
        const auto start = std::chrono::steady_clock::now();
        if (!options_.fast) {
            Director::tick();
        } else {
            // A server elsewhere needs real time: until it has answered, the game's stands still.
            const bool waits = !server_ && HttpClient::pending() > 0;
            Director::step(waits ? 0 : Director::getFrameInterval());
            if (waits) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (Director::getStats().frames != before) report_.addFrame(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        else std::this_thread::sleep_for(std::chrono::microseconds(500));
    }

    /// The game begins in its own language. The one that was asked for holds until the stage, where the player can change it.
    void keepLanguage()
    {
        if (language_ < 0) return;
        if (LanguageManager::getInstance()->getLanguage() != language_) LanguageManager::getInstance()->setLanguage(language_);
        if (scene() >= KorvoSceneController::Stage) language_ = -1;
    }

    int finish()
    {
        bool succeeded = (options_.untilScene == 0 || hasArrived()) && hand_.getMissed() == 0;
        if (!options_.shot.empty()) succeeded = saveShot(options_.shot) && succeeded;
        if (options_.report) std::printf("%s\n", report_.text(scene(), time()).c_str());
        Director::end();
        Director::step(0);
        Transport::use(nullptr);
        Preferences::close();
        View::close();
        return succeeded ? 0 : 1;
    }

    const Options& options_;
    DataFolder data_;
    Hand hand_;
    Report report_;
    std::unique_ptr<server::Server> server_;
    double start_ = 0;
    int language_ = -1;
};

}  // namespace

int play(Options options)
{
    if (options.window && !hasDisplay()) {
        std::fprintf(stderr, "There is no display: the game plays into a picture.\n");
        options.window = false;
        if (options.shot.empty()) options.shot = "brask.png";
        if (options.seconds == 0) {
            options.fast = true;
            options.seconds = 30;
        }
    }
    return Session(options).run();
}

}  // namespace desktop
