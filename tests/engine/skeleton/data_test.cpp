/*
 * Checks how skeleton files are read, remembered and refused. The first tests go through the
 * library, where a folder's result, good or bad, stays until it is dropped; they change the files
 * in between to see whether these are read again. The later ones damage the sample figure, by
 * replacing a piece of its text or a byte of its binary form, and expect either a refusal or a
 * figure that can be played.
 */
#include "tests/engine/skeleton/SkeletonTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

using SkeletonFiles = SkeletonTest;

namespace {

// Changes the first occurrence only. A text that isn't found makes replace throw, so a case that
// no longer fits the sample fails instead of testing nothing.
std::string replaced(std::string text, const std::string& from, const std::string& to)
{
    return text.replace(text.find(from), from.size(), to);
}

std::vector<std::uint8_t> bytesOf(const std::string& file) { return {file.begin(), file.end()}; }

}  // namespace

TEST_F(SkeletonFiles, AFolderIsReadOnlyOnceHoweverItsNameIsWritten)
{
    const SkeletonData* data = &Skeleton::create("figure")->getData();
    frames();
    // From here on, reading the file again would fail, so equal addresses prove that the
    // remembered data is used.
    folder.write("figure/skeleton.skel", "gone");

    for (const char* path : {"figure", "figure/", "figure/skeleton.skel"}) EXPECT_EQ(&Skeleton::create(path)->getData(), data) << path;
    EXPECT_EQ(data->animations[2].name, "rage");
    EXPECT_EQ(Skeleton::create("figure")->getDeclaredSize(), (Size{80, 120}));
}

TEST_F(SkeletonFiles, ExistingNodesKeepTheirDataWhenAFolderIsDropped)
{
    Skeleton* figure = addFigure();
    SkeletonLibrary::dropUnused();
    EXPECT_EQ(&Skeleton::create("figure")->getData(), &figure->getData());

    // Unlike dropUnused, this forgets data in use. The old node keeps its own copy alive, so the
    // two addresses differ and it can go on playing.
    SkeletonLibrary::drop("figure/");
    EXPECT_NE(&Skeleton::create("figure")->getData(), &figure->getData());
    EXPECT_TRUE(figure->play("walk", true));
    frames(3);
}

TEST_F(SkeletonFiles, AFailureIsLoggedOnceAndRememberedUntilItIsDropped)
{
    // An empty name gives null without a warning; the only one logged is about "late".
    EXPECT_EQ(Skeleton::create(""), nullptr);
    EXPECT_EQ(Skeleton::create("late"), nullptr);
    write("late", kFigure);
    EXPECT_EQ(Skeleton::create("late/"), nullptr);
    EXPECT_THAT(warnings(), ElementsAre(HasSubstr("late")));

    SkeletonLibrary::dropUnused();
    EXPECT_NE(Skeleton::create("late"), nullptr);
}

// Each case replaces one piece of a valid figure and names a part of the expected message. The
// values lie just beyond what is allowed: an event at 1.01 in an animation of length 1, or picture
// 2 where only 0 and 1 exist.
TEST(SkeletonReader, RefusesInconsistentFigures)
{
    const std::array<const char*, 3> cases[] = {
        {R"({name: "body", y: 10})", R"({name: "body", parent: "arm"})", "behind its child"},
        {R"(bone: "arm")", R"(bone: "leg")", "leg"},
        {"y: 10", "y: nan", "not finite"},
        {"value: 720", "value: inf", "not finite"},
        {R"(pictures: ["bar"])", R"(pictures: ["bar"], picture: 1)", "no such picture"},
        {"{value: 1}", "{value: 2}", "no such picture"},
        {R"(region: "red")", R"(region: "green")", "green"},
        {R"(slot: "bar")", R"(slot: "hat")", "hat"},
        {"{time: 1, name", "{time: 1.01, name", "outside"},
        {"[{}, {time: 1, value: 100}]", "[{time: 1}, {}]", "out of order"},
        {R"({name: "instant"})", R"({name: "instant", length: -1})", "negative"},
        {"property: X", "property: 77", "unknown property"},
    };
    for (const auto& [from, to, expected] : cases) {
        std::string fault;
        EXPECT_FALSE(SkeletonData::read(bytesOf(skeletonFile(replaced(kFigure, from, to))), bytesOf(atlasFile(kAtlas)), fault)) << to;
        EXPECT_THAT(fault, HasSubstr(expected));
    }
    // A region of width 8 at x 9 ends at 17, beyond the page's 16. The other atlas names a picture
    // outside its own folder.
    for (const auto& atlas : {replaced(kAtlas, "x: 8", "x: 9"), replaced(kAtlas, "page.png", "../page.png")}) {
        std::string fault;
        EXPECT_FALSE(SkeletonData::read(bytesOf(skeletonFile(kFigure)), bytesOf(atlasFile(atlas)), fault)) << atlas;
    }
}

TEST_F(SkeletonFiles, NoDamagedByteCrashesAFigure)
{
    int accepted = 0;
    for (const auto& [name, whole] : {std::pair{"skel", skeletonFile(kFigure)}, {"atlas", atlasFile(kAtlas)}}) {
        // Restores both files, so that damage left by the round before doesn't mix with this one.
        write("figure", kFigure);
        for (std::size_t at = 0; at < whole.size(); ++at) {
            std::string damaged = whole;
            // Neither mask is zero, so the byte does change: 0x00 becomes 0x7f at every third
            // place and 0x84 elsewhere.
            damaged[at] = char(damaged[at] ^ (at % 3 ? 0x84 : 0x7f));
            folder.write(std::string("figure/skeleton.") + name, damaged);
            // Without this, the library would answer with the result for the previous byte.
            SkeletonLibrary::drop("figure");
            Skeleton* figure = Skeleton::create("figure");
            if (!figure) continue;
            ++accepted;
            for (const auto& animation : figure->getData().animations) {
                figure->play(animation.name, true);
                figure->advance(0.7f);
                figure->getBoundingBox();
            }
        }
    }
    // If every damaged file were refused, the loop above would never have played anything.
    EXPECT_GT(accepted, 0);
}
