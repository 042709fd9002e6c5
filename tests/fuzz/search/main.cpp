// The entry point for libFuzzer, built and started by tests/fuzz/run. READER names the reader, SAMPLES a folder for its valid inputs.
#include "engine/core/Log.h"
#include "tests/InterfaceTest.h"
#include "tests/fuzz/Readers.h"

#include <fstream>
#include <iostream>

namespace {

struct Game : InterfaceTest {
    void TestBody() override {}
};

const fuzz::Reader* reader = nullptr;

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    const char* name = std::getenv("READER");
    for (const fuzz::Reader& each : fuzz::readers())
        if (name && std::string_view(name) == each.name) reader = &each;
    if (!reader) {
        std::cerr << "The readers are:";
        for (const fuzz::Reader& each : fuzz::readers()) std::cerr << ' ' << each.name;
        std::cerr << '\n';
        std::exit(2);
    }

    // libFuzzer ends with exit(), which destroys the game's singletons first. So the game is never destroyed, only its folder deleted.
    static const Game* game = new Game;
    std::atexit([] { std::filesystem::remove_all(game->dataFolder().path()); });
    Game::loadTables();
    engine::log::capture([](engine::log::Level, const std::string&) {});
    if (const char* folder = std::getenv("SAMPLES")) {
        int number = 0;
        for (const std::string& input : reader->wholeInputs())
            std::ofstream(engine::format("%s/whole-%d", folder, ++number), std::ios::binary) << input;
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char* bytes, std::size_t size)
{
    reader->read({bytes, size});
    return 0;
}
