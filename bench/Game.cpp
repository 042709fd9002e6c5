/*
 * Sets up what benchmarks run against: a whole game without a window, or just the content with a
 * temporary writable folder. Game fixes the clock, random seed and language so that runs are
 * comparable, and starts the application last.
 */
#include "bench/Game.h"

#include "app/FinderLocaleManager.h"
#include "app/GameApplication.h"
#include "app/LanguageManager.h"
#include "data/DataHelper.h"
#include "data/WorkingCopy.h"
#include "desktop/Folders.h"
#include "engine/audio/Audio.h"
#include "engine/core/Random.h"
#include "engine/storage/Files.h"
#include "server/Server.h"
#include "server/Staff.h"

using namespace engine;

namespace bench {
namespace {

constexpr std::int64_t kFirstDay = 1'709'726'400;

desktop::Options unseen()
{
    desktop::Options options;
    options.fast = true;
    options.window = false;
    return options;
}

}  // namespace

Game::Game(View::Output output, std::string_view savedPlayer, Size screen) : folder_(unseen())
{
    View::setOutput(output, screen);
    if (!View::open("bench")) std::abort();
    Clock::driveByHand(kFirstDay);
    const char* seed = std::getenv("SEED");
    // Without SEED the seed is 1, so runs repeat the same random numbers.
    sharedRandom().seed(seed ? toInt(seed) : 1);
    Audio::useSilence(true);
    // An optional, so that it can be built here, after the view, clock and seed are set. The
    // welcome must be in place before the application starts.
    surroundings_.emplace(folder_.getPath(), false);
    if (!savedPlayer.empty()) getServer().setWelcome({server::savedPlayer(savedPlayer).value()});
    desktop::useLanguage("en");
    GameApplication::start();
}

Installation::Installation()
{
    Files::setAssetRoot(desktop::contentFolder());
    Files::setWritablePath(folder.path());
    GameApplication::setSearchPaths();
    FinderLocaleManager::getInstance()->setIsJsonFile(true);
    LanguageManager::getInstance()->setIsFontFile(true);
}

void Installation::readTables()
{
    // Needs a living Installation, whose constructor sets the folders that files are found in.
    DB::prepareWorkingCopy();
    DB::DataHelper::getInstance()->initialize();
}

}  // namespace bench
