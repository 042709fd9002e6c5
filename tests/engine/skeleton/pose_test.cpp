/*
 * Checks where bones, boxes and pixels end up for a given animation and time. Most tests create a
 * figure outside the scene, play, advance by hand and compare with numbers worked out from the
 * sample figure; the last two draw it. Curve values are added to the rest pose, and "walk" moves
 * the body by 100 in one second, so x tells the time.
 */
#include "tests/engine/skeleton/SkeletonTest.h"

using namespace engine;

using SkeletonPose = SkeletonTest;

namespace {

// Allows 0.01 on each side for rounding. For upright rectangles, two opposite corners are enough.
bool holds(Rect outer, Rect inner)
{
    const Rect generous(outer.x - 0.01f, outer.y - 0.01f, outer.width + 0.02f, outer.height + 0.02f);
    return generous.contains(inner.origin()) && generous.contains({inner.maxX(), inner.maxY()});
}

// Matches the sample atlas: in each row of 16 pixels the first 8 are red, the others blue.
Image redAndBluePage()
{
    Image page{16, 8, {}};
    for (int pixel = 0; pixel < 16 * 8; ++pixel) {
        const Color color = pixel % 16 < 8 ? Color::red : Color::blue;
        page.pixels.insert(page.pixels.end(), {color.r, color.g, color.b, color.a});
    }
    return page;
}

}  // namespace

TEST_F(SkeletonPose, BonesAreUpToDateBeforeAnyFrame)
{
    Skeleton* figure = Skeleton::create("figure");
    EXPECT_EQ(figure->getBone("arm").x, 50);
    EXPECT_EQ(figure->getBone("area").scaleY, 120);
    // An unknown bone can be told by its scale of 0.
    EXPECT_EQ(figure->getBone("tail").scaleX, 0);

    figure->play("rage", false);
    // The body rests at y 10, the first key adds 5, and the arm follows its parent to 15.
    EXPECT_EQ(figure->getBone("arm").y, 15);

    figure->play("turn", false);
    // An eighth of 720 degrees is 90. The arm's offset (50, 0) turns into (0, 50), and the body's
    // y of 10 makes it 60.
    figure->advance(0.125f);
    EXPECT_NEAR(figure->getBone("arm").x, 0, 1e-3);
    EXPECT_NEAR(figure->getBone("arm").y, 60, 1e-3);
    EXPECT_NEAR(figure->getBone("arm").rotation, 90, 1e-3);
}

TEST_F(SkeletonPose, LaterTracksOverrideEarlierOnesAndLeaveNothingBehind)
{
    Skeleton* figure = Skeleton::create("figure");
    figure->play("walk", false);
    figure->play("rage", false, 3);
    figure->advance(0.25f);
    EXPECT_EQ(figure->getBone("body").x, 25);
    EXPECT_EQ(figure->getBone("body").y, 15);

    figure->advance(5);
    EXPECT_EQ(figure->getBone("body").x, 100);
    // Replacing "walk" takes its x away, while "rage" on track 3 still holds its last key: 10 + 30
    // = 40.
    figure->play("instant", false);
    EXPECT_EQ(figure->getBone("body").x, 0);
    EXPECT_EQ(figure->getBone("body").y, 40);
}

TEST_F(SkeletonPose, AClearedTrackKeepsItsPoseUntilTheNextAnimationOrReset)
{
    Skeleton* figure = Skeleton::create("figure");
    for (const bool byPlaying : {false, true}) {
        figure->play("walk", true);
        figure->advance(0.25f);
        figure->clearTracks();
        figure->advance(0.25f);
        EXPECT_EQ(figure->getBone("body").x, 25);

        // Either way must lead back to rest, even an empty animation on another track. The cast
        // gives both branches the type void.
        byPlaying ? void(figure->play("instant", false, 1)) : figure->toRestPose();
        EXPECT_EQ(figure->getBone("body").x, 0);
    }
}

// "walk" stands at 80 when the blend of 0.4 seconds begins. At double speed, 0.1 seconds cover
// half of it, which leaves 40. The next blend starts from those 40, not from an end of either
// animation, and after half of its time 20 remain.
TEST_F(SkeletonPose, ABlendBeginsWithTheFiguresCurrentPose)
{
    Skeleton* figure = Skeleton::create("figure");
    figure->setBlend("walk", "rage", 0.4f);
    figure->setBlend("rage", "instant", 0.4f);
    figure->setBlend("walk", "nothing", 0.4f);
    figure->play("walk", false);
    figure->advance(0.8f);

    figure->play("rage", false);
    EXPECT_NEAR(figure->getBone("body").x, 80, 1e-3);
    EXPECT_NEAR(figure->getBoundingBox().height, 60, 1e-3) << "pictures change at once";
    figure->setTimeScale(2);
    figure->advance(0.1f);
    EXPECT_NEAR(figure->getBone("body").x, 40, 1e-3);

    figure->play("instant", false);
    EXPECT_NEAR(figure->getBone("body").x, 40, 1e-3) << "no jump at the end of a blend";
    figure->advance(0.1f);
    EXPECT_NEAR(figure->getBone("body").x, 20, 1e-3) << "the blend outlasts its animation";
    figure->advance(0.2f);
    EXPECT_EQ(figure->getBone("body").x, 0);
}

TEST_F(SkeletonPose, TheBoundingBoxFollowsSkinPictureAndNode)
{
    Skeleton* figure = Skeleton::create("figure");
    // The body covers x from -20 to 20 and y from -10 to 30. The bar, centred at (60, 10), extends
    // the box to x 70.
    EXPECT_EQ(figure->getBoundingBox(), Rect(-20, -10, 90, 40));

    // A name that isn't a skin, or is empty, leaves "tall" in place. That skin has no bar, so the
    // bar still comes from "default".
    for (const char* skin : {"tall", "misspelt", ""}) {
        figure->setSkin(skin);
        EXPECT_EQ(figure->getBoundingBox(), Rect(-20, -40, 90, 100)) << skin;
    }

    figure->play("rage", false);
    figure->advance(0.5f);
    figure->setPosition(1000, 0);
    figure->setScale(-2, 1);
    // The body's picture is hidden by now, so only the bar counts: x from 50 to 70, y from 35 to
    // 45. Scaling by -2 mirrors it to -140 to -100 before the position is added.
    EXPECT_EQ(figure->getBoundingBox(), Rect(860, 35, 40, 10));
}

TEST_F(SkeletonPose, NoPoseLeavesTheBoxThatDecidesWhetherAFigureIsDrawn)
{
    Skeleton* figure = Skeleton::create("figure");
    figure->setSkin("tall");
    figure->play("walk", true);
    figure->play("turn", true, 1);
    for (const float stretch : {1.f, 9.f}) {
        figure->setBoneScaleX("arm", stretch);
        // The steps add up to 1.11 seconds, more than one round of both animations.
        for (int step = 0; step < 300; ++step) {
            figure->advance(0.0037f);
            ASSERT_TRUE(holds(figure->drawnBox(), figure->getBoundingBox())) << stretch << " at step " << step;
        }
        EXPECT_EQ(figure->getBone("arm").scaleX, stretch);
    }
    // A box that is simply huge would pass the checks above, so its width is limited too.
    EXPECT_LT(Skeleton::create("figure")->drawnBox().width, 300);
}

TEST_F(SkeletonPose, IsDrawnInItsPoseWithTheNodesLook)
{
    redAndBluePage().save(folder.path("figure/page.png"));
    // Rows of the picture count from the top, the scene's y from the bottom.
    const auto seenAt = [](int x, int y) { return picture().at(x, 1280 - y); };
    Skeleton* figure = addFigure();
    figure->setPosition(300, 300);
    const Color nothing = seenAt(10, 10);
    EXPECT_EQ(seenAt(300, 310), Color::red);
    EXPECT_EQ(seenAt(360, 310), Color::blue);

    figure->play("walk", false);
    figure->advance(1);
    figure->setColor({128, 255, 255});
    EXPECT_EQ(seenAt(300, 310), nothing);
    // The node's colour is multiplied with the picture's: red keeps 128 of 255, and the other
    // parts are 0 anyway.
    EXPECT_EQ(seenAt(400, 310), Color(128, 0, 0));
}

TEST_F(SkeletonPose, WithoutItsPictureItDrawsNothingButKeepsPlaying)
{
    Skeleton* figure = addFigure();
    figure->setPosition(300, 300);
    figure->play("walk", false);
    const Image screen = picture();
    EXPECT_EQ(screen.at(300, 970), screen.at(10, 10));
    frames(7);
    // One frame moves the body by about 1.7, so the tolerance forgives one frame more or less.
    EXPECT_NEAR(figure->getBone("body").x, 10, 2);
}
