#pragma once

#include "desktop/Surroundings.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"

class FloatsInteger;
void PrintTo(const FloatsInteger& number, std::ostream* out);  ///< for the messages of tests that fail

/// The engine with the game's surroundings: the sample content, an empty writable folder, the desktop's phone and the local server.
/// The game speaks English, or the language in SHOTS_LANGUAGE (ko, cs, ...).
class GameTest : public EngineTest {
public:
    GameTest();
    ~GameTest() override;

    static void loadTables();  ///< the content database, as the game loads it at its start
    static void launch();      ///< starts the whole game, as a phone does, and runs its first frame
    static void relaunch();    ///< the same after a kill or a quit: only the files and the server are as they were
    static int holds();        ///< on play

    engine::LocalHost& phone() { return surroundings_.getPhone(); }  ///< set() replaces single functions
    server::Server& server() { return surroundings_.getServer(); }
    const TemporaryFolder& dataFolder() const { return folder_; }

    /// A warning fails the test unless it is allowed here, by a part of its line, or the test has looked at it in warnings().
    static void allowWarning(std::string part);

private:
    TemporaryFolder folder_;
    desktop::Surroundings surroundings_;
};
