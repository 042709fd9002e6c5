#pragma once

#include "server/Staff.h"
#include "tests/scenes/BootTest.h"

/// The whole game with a saved player, played by the lines of a walk (tests/walks/README.md).
class PlayerTest : public BootTest {
public:
    /// Ends on the stage, with no popup open. Further staff commands may change the saved player.
    void startAs(std::string_view name, const std::string& commands = {})
    {
        server().setWelcome({server::savedPlayer(name).value() + commands});
        launch();
        ASSERT_TRUE(reach(Scenes::Stage));
        walk("dismiss");
    }

    /// False, and a failure of the test, at the first line that can't be done.
    bool walk(std::string_view lines)
    {
        desktop::Hand hand;
        hand.setServer(&server());
        bool isWell = hand.readLines(lines);
        for (hand.act(engine::Clock::seconds()); isWell && !hand.hasEnded(); hand.act(engine::Clock::seconds())) frames();
        isWell = isWell && hand.getMissed() == 0;
        EXPECT_TRUE(isWell) << lines;
        play(0.25);  // the last tap arrives, and its button is free again
        return isWell;
    }

    server::Json& stored() { return server().player(playerId()); }  ///< what the server holds of the player
};
