#include "tests/TemporaryFolder.h"
#include "tests/tools/ToolRun.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

TEST(SoundTool, AnErrorInATuneOrRecipeFailsTheBuildAndNamesItsPlace)
{
    const std::string part = "bar 4 0.1\npart A\nchords 1 (5 1)\nflute 1--- | 2-1-\nbass : 1---\n";
    const struct {
        std::string file, text, fault;
    } cases[] = {
        {"a.tune", part + "play A", ""},
        {"a.tune", part + "flute 1-- | 2-1-\nplay A", "a.tune:7: a bar isn't full before |2-1-"},
        {"a.tune", part + "flute 1---\nplay A", "a.tune:7: flute ends before or after its chords"},
        {"a.tune", part + "flute (1--- | 2-1-\nplay A", "a.tune:7: a bracket stays open"},
        {"a.tune", part + "banjo 1--- | 2-1-\nplay A", "a.tune:7: there is no such"},
        {"a.tune", part + "bass : 1--\nplay A", "a.tune:7: bass doesn't fill its chords in whole rounds"},
        {"a.tune", part + "bass :\nplay A", "a.tune:7: bass doesn't fill its chords in whole rounds"},
        {"a.tune", part + "chords . 1\nplay A", "a.tune:7: a figure needs a chord from the start"},
        {"a.txt", "in x/\na.ogg hit -4 -6", ""},
        {"a.txt", "in x/\na.ogg hit -4 quiet", "a.txt:2: no number: quiet"},
        {"a.txt", "in x/\na.ogg hit\na.ogg hit", "a.txt:3: x/a.ogg is described in"},
        {"a.txt", "in x/\na.ogg thud", "a.txt:2: there is no sound thud"},
    };
    for (const auto& [file, text, fault] : cases) {
        const TemporaryFolder folder;
        folder.write("sources/" + file, text);
        const ToolRun run("soundc", {folder.path("sources"), folder.path("assets"), folder.path("list")});
        EXPECT_EQ(run.succeeded, fault.empty()) << text;
        EXPECT_THAT(run.output, HasSubstr(fault));
    }
}
