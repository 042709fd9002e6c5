#pragma once

#include "desktop/Surroundings.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"

class FloatsInteger;
void PrintTo(const FloatsInteger& number, std::ostream* out);  ///< for the messages of failed tests

/// The engine, with everything that the game needs: the sample content, an empty writable folder, the desktop's phone and the local server.
/// The game speaks English, or the language in SHOTS_LANGUAGE (ko, cs, ...).
class GameTest : public EngineTest {
public:
    GameTest();
    ~GameTest() override;

    static void loadTables();  ///< loads the content database, as the game does at the start
    static void launch();      ///< starts the whole game, as a phone does, and runs its first frame
    static void relaunch();    ///< the same after the game was killed or closed: only the files and the server remain
    static int holds();        ///< the number of holds on play

    engine::LocalHost& phone() { return surroundings_.getPhone(); }  ///< set() replaces single functions
    server::Server& server() { return surroundings_.getServer(); }
    const TemporaryFolder& dataFolder() const { return folder_; }

    /// Every warning fails the test, unless it contains a text that is allowed here, or the test has read it with warnings().
    static void allowWarning(std::string part);

private:
    TemporaryFolder folder_;
    desktop::Surroundings surroundings_;
};
