/*
 * Checks which reports a figure sends, in which order, and what a handler may do to figures while
 * they are being updated. The fixture writes starts, events and completions into one line of
 * words, which a test reads and empties. A test can also tie an action to a word, and it then runs
 * in the middle of the update that sent the report. Time passes either in frames of the engine or
 * by calls to advance and advanceAll.
 */
#include "tests/engine/skeleton/SkeletonTest.h"

#include <limits>

using namespace engine;

namespace {

// The sample lists these events in another order. They are reported by time, and "hit" and "echo",
// both at 0.5, keep the order of the file.
constexpr const char* kOnePass = "first hit echo last /walk ";

/// Records reports as words: "<walk" for a start, an event's name, "/walk" for a completion.
class SkeletonReports : public SkeletonTest {
public:
    // The figure already exists here: the base class has written its files, and the member's
    // initializer has added it to the scene.
    SkeletonReports() { listenTo(figure); }

    void listenTo(Skeleton* other)
    {
        other->onStart([this](const Playback& playback) { note("<" + playback.animation); });
        other->onEvent([this](const SkeletonEvent& event) { note(event.name); });
        other->onComplete([this](const Playback& playback) { note("/" + playback.animation); });
    }

    // The action is taken out of the map before it runs. So it runs once, and it may set a new
    // action for the same word or cause further reports that come back here.
    void note(const std::string& report)
    {
        heard_ += report + " ";
        if (auto handler = at.extract(report)) handler.mapped()();
    }

    // Empties the record, so the next check sees only what came after this one.
    std::string heard() { return std::exchange(heard_, {}); }
    // "walk" covers 100 in its one second, so the value is the time in hundredths.
    float walked() const { return figure->getBone("body").x; }

    Skeleton* figure = addFigure();
    std::map<std::string, std::function<void()>> at;  ///< each runs once

private:
    std::string heard_;
};

}  // namespace

TEST_F(SkeletonReports, AnAnimationShowsItsBeginningInTheFirstFrameAndStaysAtItsEnd)
{
    // An empty name plays the figure's first animation. The two calls after it are refused and
    // must not disturb it.
    const Playback playback = figure->play("", false);
    EXPECT_EQ(playback.animation, "walk");
    EXPECT_EQ(playback.length, 1);
    EXPECT_FALSE(figure->play("unknown", true));
    EXPECT_FALSE(figure->play("turn", true, 8));
    EXPECT_EQ(heard(), "");

    // An invisible figure goes on playing and reporting.
    figure->setVisible(false);
    frames();
    EXPECT_EQ(heard(), "<walk first ");
    EXPECT_EQ(walked(), 0);
    // The first frame took no time, so these 59 lead to 59/60 of a second, just before the end.
    frames(59);
    EXPECT_EQ(heard(), "hit echo ");
    frames();
    EXPECT_EQ(heard(), "last /walk ");
    frames(90);
    EXPECT_EQ(heard(), "");
    EXPECT_EQ(walked(), 100);
}

TEST_F(SkeletonReports, TheTimeToBuildTheSceneDoesNotCount)
{
    figure->play("walk", false);
    Skeleton::advanceAll(0.02f, 0.3f);
    // The 0.3 seconds given with the previous frame are taken off this one: 0.35 - 0.3 = 0.05,
    // which is 5 on the way.
    Skeleton::advanceAll(0.35f, 0);
    EXPECT_NEAR(walked(), 5, 1e-3);
    Skeleton::advanceAll(0.1f, 0);
    EXPECT_NEAR(walked(), 15, 1e-3);
}

TEST_F(SkeletonReports, LongFramesReportTheSameAsShortOnes)
{
    figure->setTimeScale(20);
    for (const int steps : {1, 3, 7, 160}) {
        figure->play("walk", true);
        frames();
        // At 20 times the speed, 0.16 seconds are 3.2 rounds however they are divided: three
        // completions, the beginning of a fourth round and an x of 20.
        for (int step = 0; step < steps; ++step) Skeleton::advanceAll(0.16f / float(steps), 0);
        EXPECT_EQ(heard(), std::string("<walk ") + kOnePass + kOnePass + kOnePass + "first ") << steps;
        EXPECT_NEAR(walked(), 20, 0.01);
    }
}

TEST_F(SkeletonReports, AHandlerSeesTheFigureAtItsKeyFrame)
{
    std::vector<float> places;
    // Each handler sees the pose of its own moment, 50 and 100, although the single step goes on
    // to 1.3.
    at["hit"] = at["/walk"] = [&] { places.push_back(walked()); };
    figure->play("walk", true);
    figure->advance(1.3f);
    EXPECT_EQ(places, (std::vector<float>{50, 100}));

    std::string message;
    figure->onEvent(
        [&](const SkeletonEvent& event) { message += format("%s:%d:%.1f:%s ", event.name, event.number, event.real, event.text); });
    figure->advance(0.3f);
    EXPECT_EQ(message, "hit:7:1.5:hard echo:0:0.0: ");
}

TEST_F(SkeletonReports, TracksReportInOrderOfTime)
{
    figure->play("turn", false, 1);
    figure->advance(0.3f);
    figure->play("walk", false);
    figure->advance(2);
    // "turn" has a lead of 0.3 seconds, so it ends 0.7 into the second step, between the events of
    // "walk" at 0.5 and 1.
    EXPECT_EQ(heard(), "<turn <walk first hit echo /turn last /walk ");
}

TEST_F(SkeletonReports, ReplacedAndClearedAnimationsReportNothingMore)
{
    figure->play("rage", false);
    // "rage" is replaced before any time has passed, so not even its start is reported.
    figure->play("walk", false);
    at["hit"] = [&] { figure->play("walk", false); };
    figure->advance(5);
    EXPECT_EQ(heard(), "<walk first hit ");
    EXPECT_EQ(walked(), 0) << "the rest of the time is not passed on";

    // Clearing the tracks at the last event also suppresses the completion due at the same moment.
    at["last"] = [&] { figure->clearTracks(); };
    play(2);
    EXPECT_EQ(heard(), "<walk first hit echo last ");
}

TEST_F(SkeletonReports, AnimationsStartedByAHandlerBeginInTheNextFrameOnAllFigures)
{
    Skeleton* busy = addFigure();
    Skeleton* resting = addFigure();
    Skeleton* late = Skeleton::create("figure");
    // Without a parent, this figure would be gone before the handler adds it.
    const Hold<Skeleton> keep = late;
    busy->play("turn", true);
    for (Skeleton* other : {busy, resting, late}) listenTo(other);
    figure->play("instant", false);
    at["/instant"] = [&] {
        add(late);
        for (Skeleton* each : {figure, busy, resting, late}) each->play("walk", false);
    };
    frames();
    // "figure" entered first, so its handler replaces "turn" on the busy one before that is
    // updated. No start is reported in this frame, although two of the figures are still to come
    // in it.
    EXPECT_EQ(heard(), "<instant /instant ");
    frames();
    EXPECT_EQ(heard(), "<walk first <walk first <walk first <walk first ");
    EXPECT_GT(walked(), 0);
    for (Skeleton* other : {busy, resting, late}) EXPECT_EQ(other->getBone("body").x, walked());
}

// At 1000 times the speed a single frame would pass the whole animation, yet it stands at 50.
// "echo" has the same time as "hit" but must wait until the figure goes on.
TEST_F(SkeletonReports, TimeStopsAtAReportWhoseHandlerPausesOrRemovesTheFigure)
{
    const Hold<Skeleton> keep = figure;
    figure->setTimeScale(1000);
    const std::pair<std::function<void()>, std::function<void()>> ways[] = {
        {[&] { figure->pause(); }, [&] { figure->resume(); }},
        {[&] { figure->detach(); }, [&] { add(figure); }},
    };
    for (const auto& [stop, goOn] : ways) {
        at["hit"] = stop;
        figure->play("walk", false);
        frames(5);
        EXPECT_EQ(heard(), "<walk first hit ");
        EXPECT_EQ(walked(), 50);
        goOn();
        frames();
        EXPECT_EQ(heard(), "echo last /walk ");
    }
}

TEST_F(SkeletonReports, FiguresAreUpdatedInTheOrderInWhichTheyEnteredAndMayRemoveEachOther)
{
    Skeleton* second = addFigure();
    Skeleton* third = addFigure();
    listenTo(second);
    listenTo(third);
    // Played in reverse, to show that the order of entering the scene decides and not the order of
    // these calls.
    third->play("rage", true);
    second->play("turn", true);
    figure->play("instant", false);
    at["<turn"] = [&] {
        second->remove();
        third->remove();
    };
    play(2);
    EXPECT_EQ(heard(), "<instant /instant <turn ");
}

TEST_F(SkeletonReports, AFigureCanBeAdvancedByHandExceptInItsOwnReport)
{
    figure->play("walk", false);
    // Has no effect: the two steps of 0.1 below make 20, and another 0.5 would show. Pausing, in
    // contrast, doesn't stop steps made by hand.
    at["<walk"] = [&] { figure->advance(0.5f); };
    figure->pause();
    figure->advance(0.1f);
    figure->advance(0.1f);
    figure->resume();
    frames();
    EXPECT_NEAR(walked(), 20, 1e-3);
    EXPECT_EQ(heard(), "<walk first ");
}

TEST_F(SkeletonReports, NoTimeScaleAndNoEmptyLoopBlocksAFrame)
{
    using Limits = std::numeric_limits<float>;
    // A negative scale becomes 0, one that is not a number becomes 1, and an infinite one is
    // limited to 1000. The looped animation has no length, so it could complete endlessly; it does
    // so once per frame, even at scale 0.
    for (const auto& [given, kept] : {std::pair{-1.f, 0.f}, {Limits::quiet_NaN(), 1.f}, {Limits::infinity(), 1000.f}}) {
        figure->setTimeScale(given);
        EXPECT_EQ(figure->getTimeScale(), kept);
        figure->play("instant", true);
        frames(3);
        EXPECT_EQ(heard(), "<instant /instant /instant /instant ");
    }
    figure->play("walk", true);
    figure->advance(Limits::quiet_NaN());
    EXPECT_EQ(walked(), 0);
}
