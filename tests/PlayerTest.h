#pragma once

#include "server/Staff.h"
#include "tests/scenes/BootTest.h"

/// The whole game with a saved player, controlled by the lines of a walk (tests/walks/README.md).
class PlayerTest : public BootTest {
public:
    /// Starts on the stage, without open popups. Staff commands can change the saved player further.
    void startAs(std::string_view name, const std::string& commands = {})
    {
        server().setWelcome({server::savedPlayer(name).value() + commands});
        launch();
        ASSERT_TRUE(reach(Scenes::Stage));
        walk("dismiss");
    }

    /// At the first line that can't be done, fails the test and returns false.
    bool walk(std::string_view lines)
    {
        desktop::Hand hand;
        hand.setServer(&server());
        bool isWell = hand.readLines(lines);
        for (hand.act(engine::Clock::seconds()); isWell && !hand.hasEnded(); hand.act(engine::Clock::seconds())) frames();
        isWell = isWell && hand.getMissed() == 0;
        EXPECT_TRUE(isWell) << lines;
        play(0.25);  // until the last tap has arrived and its button works again
        return isWell;
    }

    server::Json& stored() { return server().player(playerId()); }  ///< the player's state on the server
};
