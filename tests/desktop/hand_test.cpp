/*
 * Tests the scripted hand that plays lines of text as touches, keys and typed text. A test gives
 * the lines to readLines, then calls act with a rising time and runs frames, and reads the outcome
 * from what listeners in the scene noted. Lines with a time are done when it comes; lines without
 * one follow one another.
 */
#include "desktop/Hand.h"

#include "engine/scene/Keyboard.h"
#include "engine/scene/Keys.h"
#include "engine/scene/Touch.h"
#include "tests/EngineTest.h"

#include <gmock/gmock.h>

using namespace engine;

using HandTest = EngineTest;

TEST_F(HandTest, PlaysItsLinesInOrderOfTime)
{
    std::vector<std::string> heard;
    double time = 0;
    const auto note = [&](const std::string& what) { heard.push_back(format("%.1f %s", time, what)); };

    for (const float x : {0.f, 200.f, 400.f}) {
        Node* button = add(Node::create());
        button->setName("btn_close");
        button->setPosition(x, 0);
        button->setContentSize({100, 40});
        button->setVisible(x < 400);
    }
    TouchListener* finger = TouchListener::create();
    finger->began = [](const Touch&) { return true; };
    finger->ended = [&](const Touch& touch) { note(format("from %.0f to %.0f", touch.getStart().x, touch.getPosition().x)); };
    finger->attach(scene());
    const Subscription keys = Keys::listen([&](Key, bool pressed) { note(pressed ? "back down" : "back up"); });
    const Subscription event = Events::listen("show.veil", [&](const Payload&) { note("veil"); });
    const Keyboard::Reader readerBefore = Keyboard::getReader();
    Keyboard::Reader reader;
    reader.typed = [&](std::string_view text) { note(std::string(text)); };
    Keyboard::setReader(reader);

    desktop::Hand hand;
    ASSERT_TRUE(
        hand.readLines("# a tour\n5 event show.veil\r\n\n1 drag 10 0 90 0 1\n1.5 tap btn_close\n3 back\n4 type Hello there\n"
                       "0.5 tap 7 7\n5 tap btn_missing\n"));
    // Steps of 0.5 are exact in binary, so the times in the lines are met exactly.
    for (; time < 6; time += 0.5) {
        hand.act(time);
        frames();
    }
    Keyboard::setReader(readerBefore);
    // The drag starts at 1 and lasts 1 second, so it ends after the tap at 1.5. That tap goes to
    // the middle of the last visible btn_close, 200 + 100 / 2 = 250; the one at 400 is hidden.
    EXPECT_THAT(heard, testing::ElementsAre("0.5 from 7 to 7", "1.5 from 250 to 250", "2.0 from 10 to 90", "3.0 back down", "3.0 back up",
                                            "4.0 Hello there", "5.0 veil"));
    EXPECT_EQ(hand.getMissed(), 1);
}

TEST_F(HandTest, RefusesLinesThatItCannotDo)
{
    for (const char* line :
         {"tap", "away long", "1 wave", "1 tap", "1 drag 1 2 3", "1 back twice", "1 shot", "1", "expect \"Zone 39", "# nothing to do"}) {
        EXPECT_FALSE(desktop::Hand().readLines(line)) << line;
    }
}

TEST_F(HandTest, AWalkWaitsUntilItsTapWouldArriveAndEndsAtALineThatCannotBeDone)
{
    int taps = 0;
    auto* button = add(Button::create());
    button->setFitsPicture(false);
    button->setContentSize({100, 40});
    button->setPosition(200, 200);
    button->setTitle("Collect");
    button->onClick([&](Widget*) { ++taps; });
    auto* cover = add(Layout::create({720, 1280}));
    cover->setTouchEnabled(true);

    desktop::Hand hand;
    ASSERT_TRUE(hand.readLines("tap \"Collect\"\nexpect no \"Collect\"\ntap \"Collect\"\n"));
    for (double time = 0; time < 10; time += 0.1) {
        // While the cover lies over the button the tap has to wait. Once it is done the button is
        // still there, so the second line fails, the walk ends and the third line adds no tap.
        cover->setVisible(time < 2);
        hand.act(time);
        frames();
        if (time < 2) ASSERT_EQ(taps, 0);
    }
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(hand.hasEnded());
    EXPECT_THAT(warnings(), testing::ElementsAre(testing::StartsWith("line 2, ")));
}
