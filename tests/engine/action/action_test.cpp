/*
 * Runs actions on a node for chosen amounts of time and compares its properties, or the letters
 * that calls leave in said, with exact results. Most tests begin with run(), whose step of zero
 * seconds starts the action without using up its duration, and then move on with Director::step,
 * frames or play. The times of these steps add up, so a new step in the middle of a test changes
 * what follows.
 */
#include "engine/action/ActionRunner.h"
#include "engine/action/Actions.h"
#include "engine/action/FrameAction.h"
#include "engine/graphics/Sprite.h"
#include "tests/EngineTest.h"

#include <cmath>

using namespace engine;

namespace {

/// A custom action that records how it is called.
struct Diary : TimedAction {
    std::string* text = nullptr;

    bool init(float seconds, std::string* into)
    {
        text = into;
        return TimedAction::init(seconds);
    }
    void update(float progress) override { *text += format("%g ", progress); }
    void stop() override { *text += "stop "; }
};

class Actions : public EngineTest {
protected:
    // The members are destroyed after this body, so node and said still exist for whatever
    // endEngine sets off in actions that are still running.
    ~Actions() override { endEngine(); }

    /// Starts the action and lets it take its first step.
    void run(Action* action, int tag = -1)
    {
        node->runAction(action, tag);
        Director::step(0);
    }

    Action* say(char letter)
    {
        return call([this, letter] { said += letter; });
    }

    Hold<Node> node = add(Node::create());
    std::string said;
};

}  // namespace

TEST_F(Actions, BeginBeforeTheFirstPictureAndDoNotCountTheTimeToBuildTheScene)
{
    node->runAction(sequence({fadeOut(0), show(), fadeIn(0.1f)}));
    EXPECT_EQ(node->getOpacity(), 255);
    node->setVisible(false);
    // The 0.3 s are taken off the next advance: 0.32 - 0.3 leaves 0.02 s, a fifth of the fade, and
    // 255 / 5 is 51.
    ActionRunner::beginNew(0.3f);
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(node->getOpacity(), 0);
    ActionRunner::advance(0.32f);
    EXPECT_EQ(node->getOpacity(), 51);
}

TEST_F(Actions, LeftOverTimeIsPassedOnSoThatLongAndShortFramesHaveTheSameResult)
{
    for (const int frameCount : {1, 3, 7, 24, 160}) {
        said.clear();
        node->setPosition(0, 0);
        // Ten turns of 0.04 s take 0.4 s, so with a frame count of 1 they must all fit into a
        // single step. The nullptr is skipped and does not end the list.
        run(sequence({repeat(10, sequence({moveBy(0.04f, {-72, 0}), say('.')})), nullptr, say('!')}));
        for (int i = 0; i < frameCount; ++i) {
            EXPECT_TRUE(node->hasActions());
            Director::step(0.4 / frameCount);
        }
        EXPECT_EQ(said, "..........!") << frameCount;
        EXPECT_EQ(node->getPositionX(), -720);
        EXPECT_FALSE(node->hasActions());
    }
}

TEST_F(Actions, StepsReachTheirValues)
{
    node->setScale(2);
    run(together(
        {jumpBy(1, {100, 0}, 40, 2), scaleBy(1, 3, 0.5f), rotateTo(1, 963), tintTo(2, {55, 255, 0}), blink(1, 2), fadeTo(1, 999)}));
    Director::step(0.25);
    EXPECT_EQ(node->getPosition(), (Vec2{25, 40}));
    EXPECT_FALSE(node->isVisible());
    Director::step(0.75);
    EXPECT_EQ(node->getPosition(), (Vec2{100, 0}));
    EXPECT_EQ((Vec2{node->getScaleX(), node->getScaleY()}), (Vec2{6, 1}));
    EXPECT_EQ(node->getRotation(), 963);
    // The tint lasts 2 s and is half done: red is midway between 255 and 55, and blue rounds 127.5
    // up to 128.
    EXPECT_EQ(node->getColor(), Color(155, 255, 128));
    EXPECT_TRUE(node->isVisible() && node->hasActions());
}

TEST_F(Actions, AnInvalidDurationCountsAsZero)
{
    // One step of zero seconds finishes the whole list. The move jumps to its end, repeat(0) makes
    // no call, and removeSelf ends the node's actions, so the last 'x' is not reached.
    run(sequence({moveTo(NAN, {5, 5}), wait(-1.f), sequence({}), together({}), repeat(0, say('x')), ease(backIn(), say('a')), removeSelf(),
                  say('x')}));
    EXPECT_EQ(node->getPosition(), (Vec2{5, 5}));
    EXPECT_EQ(said, "a");
    EXPECT_EQ(node->getParent(), nullptr);
}

TEST_F(Actions, RepeatsWithoutADurationRunOncePerFrameAndNothingFollowsAnEndlessOne)
{
    run(sequence({repeat(3, say('a')), repeatForever(sequence({say('b'), wait(0.00001f)})), say('x')}));
    EXPECT_EQ(said, "a");
    // There are six steps in all, one from run() and five here: three say 'a' and three say 'b',
    // however short a turn of the endless part is.
    frames(5);
    EXPECT_EQ(said, "aaabbb");
}

TEST_F(Actions, ACallThatStartsItselfAgainDoesNotHangTheFrame)
{
    // It refers to itself, so it must outlive the calls that are still waiting. The action it
    // starts has to wait for the next step, which gives one dot for run() and one for each of the
    // two frames.
    Callback<void()> again = [&] {
        said += '.';
        node->runAction(call(again));
    };
    run(call(again));
    frames(2);
    EXPECT_EQ(said, "...");
}

TEST_F(Actions, ACallMayStopEverythingAndStartSomethingNew)
{
    // stopActions also ends the group that this call belongs to, so 'x', 'y' and 'z' are dropped
    // in the middle of the step, while the new 'n' still runs in that same step.
    Action* stopper = call([&] {
        node->stopActions();
        node->runAction(say('n'));
    });
    node->runAction(repeat(5, together({sequence({wait(1.f), say('a'), stopper, say('x')}), sequence({wait(1.f), say('y')})})));
    run(sequence({wait(1.f), say('z')}));
    Director::step(10);
    EXPECT_EQ(said, "an");
    EXPECT_FALSE(node->hasActions());
}

TEST_F(Actions, ATagStopsTheOldestActionSoThatARepeatedCheckCanEndItself)
{
    Action* poll = call([&] {
        node->runAction(sequence({wait(1.f), say('b')}), 7);
        // Two actions have the tag 7 now. The older one is the sequence that makes this call, so
        // it ends before 'x', and the new one lives on to say 'b'.
        node->stopAction(7);
    });
    run(sequence({poll, say('x')}), 7);
    EXPECT_TRUE(node->hasAction(7));
    play(1.1);
    EXPECT_EQ(said, "b");
}

TEST_F(Actions, WaitUntilTheirNodeIsOnTheSceneAndEndWhenItLeaves)
{
    const Hold<Node> panel = Node::create();
    panel->addChild(node);
    run(make<Diary>(1, &said));
    Director::step(5);
    add(panel.get());
    // The first step on the scene starts the action at 0 without counting these 5 s; the next one
    // gives 0.5. Returning after detach does not revive it.
    Director::step(5);
    Director::step(0.5);
    panel->detach();
    add(panel.get());
    Director::step(5);
    EXPECT_EQ(said, "0 0.5 stop ");
}

TEST_F(Actions, CustomOnesGetZeroFirstAndOneLastAndOneStopForEachStart)
{
    run(repeat(3, make<Diary>(1, &said)));
    Director::step(1.25);
    node->stopActions();
    node->stopActions();
    EXPECT_EQ(said, "0 1 stop 0 0.25 stop ");
}

TEST_F(Actions, ShakesAddUpToNothingEvenWhileThePanelSlides)
{
    const auto shakeOften = [&] {
        for (int hit = 0; hit < 30; ++hit) {
            // The offsets cancel out on both axes: 5 - 3 - 2 and -3 + 5 - 2. With a start every
            // 0.013 s, about twelve of these 0.15 s shakes overlap, and their rounding must leave
            // no trace in the position.
            node->runAction(sequence({moveBy(0.05f, {5, -3}), moveBy(0.05f, {-3, 5}), moveBy(0.05f, {-2, -2})}));
            Director::step(0.013);
        }
        play(1);
    };
    node->setPosition(360.3f, 1011.7f);
    shakeOften();
    EXPECT_EQ(node->getPosition(), (Vec2{360.3f, 1011.7f}));

    run(moveTo(0.3f, {100, 50}));
    shakeOften();
    EXPECT_EQ(node->getPosition(), (Vec2{100, 50}));

    run(moveBy(1, {10, 0}));
    Director::step(0.5);
    // A position set from outside becomes the new base, to which the move adds just its second
    // half, 5 of 10.
    node->setPosition(0, 0);
    Director::step(0.5);
    EXPECT_EQ(node->getPosition(), (Vec2{5, 0}));
}

TEST_F(Actions, TheLatestStepControlsAPropertyAndOlderSequencesContinueWithTheirNextSteps)
{
    run(sequence({scaleTo(2, 5), say('a')}));
    Director::step(0.5);
    run(scaleTo(0.5f, 1));
    play(2);
    EXPECT_EQ(node->getScale(), 1);
    EXPECT_EQ(said, "a");
}

TEST_F(Actions, AnElasticSequenceSwingsBeyondBothEndsAndCallsOnce)
{
    run(ease(elasticInOut(), sequence({scaleTo(0, 1.5f), say('a'), scaleTo(0.3f, 1), say('z')})));
    float least = 9, most = 0;
    for (int i = 0; i < 59; ++i) {
        Director::step(0.005);
        least = std::min(least, node->getScale());
        most = std::max(most, node->getScale());
    }
    EXPECT_EQ(said, "a");
    // The curve leaves the range from 0 to 1: about -0.18 gives 1.5 + 0.18 * 0.5 = 1.59, and about
    // 1.18 gives 0.91. Swinging back over the place of a call must not repeat it.
    EXPECT_TRUE(least < 0.97f && most > 1.53f) << least << " to " << most;
    Director::step(0.005);
    EXPECT_EQ(said, "az");
    EXPECT_EQ(node->getScale(), 1);
}

TEST_F(Actions, CurvesHaveTheirShapesAndExactEnds)
{
    const std::tuple<Easing, float, float> cases[] = {
        {backIn(), 0.5f, -0.0877f},         {backOut(), 0.5f, 1.0877f},
        {elasticOut(), 0.15f, 1.3536f},     {elasticInOut(), 0.425f, -0.1768f},
        {elasticInOut(), 0.575f, 1.1768f},  {exponentialInOut(), 0.4f, 0.125f},
        {exponentialInOut(), 0.6f, 0.875f}, {out(2), 0.25f, 0.5f},
    };
    for (const auto& [curve, at, value] : cases) {
        EXPECT_NEAR(curve(at), value, 1e-3);
        EXPECT_EQ(curve(0), 0);
        EXPECT_EQ(curve(1), 1);
    }
}

TEST_F(Actions, APulseWithItsReverseNeverDrifts)
{
    Action* grow = ease(backOut(), sequence({scaleBy(0.2f, 1.3f), together({rotateBy(0.3f, 17), moveBy(0.1f, {0.1f, 3})})}));
    run(repeat(500, sequence({grow, grow->reverse()})));
    // A turn takes 0.5 s forward and 0.5 s back, so the 500 turns are over after 500 s of the 505
    // s given here.
    for (int i = 0; i < 5000; ++i) Director::step(0.101);
    EXPECT_EQ(node->getScale(), 1);
    EXPECT_EQ(node->getRotation(), 0);
    EXPECT_EQ(node->getPosition(), Vec2{});
    EXPECT_EQ(sequence({wait(1.f), moveTo(1, {})})->reverse(), nullptr);
}

TEST_F(Actions, ARunningActionIsClonedWhenItIsUsedAgainAndCanBeUpdatedByHand)
{
    const Hold<Action> step = moveBy(1, {10, 0});
    Node* second = add(Node::create());
    Node* third = add(Node::create());
    second->runAction(step);
    third->runAction(sequence({step}));
    run(step);
    Director::step(1);
    for (Node* moved : {node.get(), second, third}) EXPECT_EQ(moved->getPositionX(), 10);

    step->startWithTarget(node);
    step->step(0.5f);
    EXPECT_EQ(node->getPositionX(), 15);
    EXPECT_FALSE(step->isDone());
}

TEST_F(Actions, AClipShowsEachPictureForItsDurationAndASubclassCanPlayItAgain)
{
    struct Loop : FrameAction {
        void update(float progress) override
        {
            FrameAction::update(progress);
            if (progress == 1) setElapsed(0);
        }
    };
    Texture* texture = Texture::createTarget(4, 4);
    Picture* first = Picture::create(texture);
    Picture* second = Picture::create(texture);
    FrameClip* clip = FrameClip::create();
    clip->add(first, 0.1f);
    clip->add(second, 0.3f);
    Sprite* once = add(Sprite::create());
    Sprite* again = add(Sprite::create());
    once->runAction(FrameAction::create(clip));
    again->runAction(make<Loop>(clip));
    Director::step(0);
    EXPECT_EQ(once->getPicture(), first);
    Director::step(0.1);
    EXPECT_EQ(once->getPicture(), second);
    // This reaches the end of the clip at 0.4 s. One sprite keeps the second picture, while the
    // other starts over and is 0.05 s into the first picture after the next step.
    Director::step(0.3);
    Director::step(0.05);
    EXPECT_EQ(once->getPicture(), second);
    EXPECT_EQ(again->getPicture(), first);
}
