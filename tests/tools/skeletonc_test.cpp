#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonData.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"
#include "tests/tools/ToolRun.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace {

class SkeletonTool : public EngineTest {
public:
    ToolRun build(const std::string& recipe) const
    {
        folder.write("sources/a.txt", recipe);
        return {"skeletonc", {folder.path("sources"), folder.path("assets"), folder.path("list")}};
    }

    Skeleton* made(const std::string& name) const { return Skeleton::create(folder.path("assets/" + name)); }

    TemporaryFolder folder;
};

}  // namespace

TEST_F(SkeletonTool, ARigFromAnotherFileCanBeUsedAndChanged)
{
    folder.write("sources/z.txt",
                 "define mover 10 40\n"
                 "  part box 20x10 fill red at $1,0 pivot -10,0\n"
                 "  anim idle 1\n"
                 "    x box 0:0 100:-$2\n");
    const ToolRun run =
        build("in ui/\nskeleton box mover 5  # the second word is left out\n  rename idle go\n  anim go 2\n  event 50 half 3\n");
    ASSERT_TRUE(run.succeeded) << run.output;

    Skeleton* box = made("ui/box");
    EXPECT_EQ(box->getBoundingBox(), Rect(5, -5, 20, 10));
    float halfWay = 0;
    box->onEvent([&](const SkeletonEvent& event) { halfWay = event.number == 3 ? box->getBone("box").x : 0; });
    EXPECT_EQ(box->play("go", false).length, 2);
    box->advance(2);
    EXPECT_EQ(halfWay, -15);
}

TEST_F(SkeletonTool, ItsOutputCanBeUsedAsASource)
{
    ASSERT_TRUE(build("skeleton first\n part box 20x10 fill red at 7,0\n").succeeded);
    folder.write("sources/copy.skeleton", ToolRun("skeletonc", {"--print", folder.path("assets/first/skeleton.skel")}).output);
    ASSERT_TRUE(build("skeleton second\n part box 20x10 fill red\n text copy.skeleton\n").succeeded);
    EXPECT_EQ(made("second")->getBone("box").x, 7);
    EXPECT_EQ(made("first"), nullptr);
}

TEST_F(SkeletonTool, AnErrorFailsTheBuildAndNamesItsPlace)
{
    const std::pair<const char*, const char*> cases[] = {
        {"skeleton a\n wobble root", "a.txt:2: unknown word wobble"},
        {"skeleton a\nskeleton a/", "a.txt:2: a/ is described in"},
        {"skeleton a\n x root 0:0", "a.txt:2: an anim line must come first"},
        {"skeleton a\n anim idle 1\n x leg 0:0", "a.txt:1: a bone is unknown"},
        {"skeleton a\n anim idle 1\n event 120 late", "a.txt:1: an event lies outside"},
        {"define loop\n loop\nskeleton a loop", "loop uses itself"},
    };
    for (const auto& [recipe, fault] : cases) {
        const ToolRun run = build(recipe);
        EXPECT_FALSE(run.succeeded) << recipe;
        EXPECT_THAT(run.output, HasSubstr(fault));
    }
}

TEST_F(SkeletonTool, LayersHaveThePositionAndJointOfTheirDrawing)
{
    const auto script = [&](int right) {
        folder.write("drawings/doll.lua", "local right = " + std::to_string(right) + R"(
            local function bar(x, y)
                canvas.joint(x, y)
                canvas.moveTo(0, y)
                canvas.curveTo(0, y, right, y, right, y)
                canvas.width(10)
                canvas.stroke()
            end
            return {body = function() bar(10, 20) end, head = function() bar(15, 100) end})");
        return build("skeleton doll\n layer body doll body\n layer head on body doll head\n anim idle 1\n event 50 damage 0.5\n");
    };
    ASSERT_TRUE(script(30).succeeded);
    const ToolRun run = script(60);  // after a change of the script, it is drawn again
    ASSERT_TRUE(run.succeeded) << run.output;

    Skeleton* doll = made("doll");
    EXPECT_EQ(doll->getBone("head").x, 15);
    EXPECT_EQ(doll->getBone("head").y, 100);
    EXPECT_EQ(doll->getBoundingBox(), Rect(-6, 14, 72, 92));
    EXPECT_EQ(doll->getData().findAnimation("idle")->events.at(0).real, 0.5f);
}
