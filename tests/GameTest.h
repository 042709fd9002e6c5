#pragma once

#include "desktop/Surroundings.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"

/// The engine with the game's surroundings: the sample content, an empty writable folder, the desktop's phone and the local server.
/// The game speaks English, or the language in SHOTS_LANGUAGE (ko, cs, ...).
class GameTest : public EngineTest {
public:
    GameTest();
    ~GameTest() override;

    static void loadTables();  ///< the content database, as the game loads it at its start
    static void launch();      ///< starts the whole game, as a phone does, and runs its first frame

    engine::LocalHost& phone() { return surroundings_.getPhone(); }  ///< set() replaces single functions
    server::Server& server() { return surroundings_.getServer(); }
    const TemporaryFolder& dataFolder() const { return folder_; }

    /// Any other warning fails the test. A part of its line is enough.
    void allowWarning(std::string part) { allowedWarnings_.push_back(std::move(part)); }

private:
    std::vector<std::string> allowedWarnings_;
    TemporaryFolder folder_;
    desktop::Surroundings surroundings_;
};
