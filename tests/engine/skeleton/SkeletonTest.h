/*
 * Supplies a small figure and its atlas as readable text, turns both into the binary files that
 * the engine loads, and puts them into a temporary asset folder. The tests then create skeletons
 * by the folder's name. Loaded data is remembered in a library shared by all tests of the program,
 * so the fixture has to clear it when it ends. Many expected numbers in the tests follow from the
 * constants here, so changing one means recalculating them.
 */
#pragma once

#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonLibrary.h"
#include "engine/skeleton/atlas_bfbs_generated.h"
#include "engine/skeleton/skeleton_bfbs_generated.h"
#include "engine/storage/Files.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"
#include "tools/common/FlatText.h"

/// A page of two regions: "red" on the left, "blue" on the right.
constexpr const char* kAtlas = R"({pages: [{file: "page.png", width: 16, height: 8, regions: [
    {name: "red", width: 8, height: 8}, {name: "blue", x: 8, width: 8, height: 8}]}]})";

/// A body of 40 × 40 with an arm that holds a bar of 20 × 10.
constexpr const char* kFigure = R"({width: 80, height: 120,
    bones: [{name: "body", y: 10}, {name: "arm", parent: "body", x: 50}, {name: "area", scale_x: 80, scale_y: 120}],
    slots: [{name: "body", bone: "body", pictures: ["calm", "angry"]}, {name: "bar", bone: "arm", pictures: ["bar"]}],
    skins: [{name: "tall", attachments: [{slot: "body", picture: "calm", region: "blue", width: 40, height: 100}]},
            {name: "default", attachments: [{slot: "body", picture: "calm", region: "red", width: 40, height: 40},
                                            {slot: "body", picture: "angry", region: "blue", width: 60, height: 60},
                                            {slot: "bar", picture: "bar", region: "blue", x: 10, width: 20, height: 10}]}],
    animations: [
        {name: "walk", length: 1, curves: [{target: "body", property: X, keys: [{}, {time: 1, value: 100}]}],
         events: [{time: 1, name: "last"}, {time: 0.5, name: "hit", number: 7, real: 1.5, text: "hard"}, {time: 0.5, name: "echo"},
                  {name: "first"}]},
        {name: "turn", length: 1, curves: [{target: "body", property: Rotation, keys: [{}, {time: 1, value: 720}]}]},
        {name: "rage", length: 1, curves: [{target: "body", property: Picture, keys: [{value: 1}, {time: 0.5, value: -1}]},
                                           {target: "body", property: Y, keys: [{value: 5, held: true}, {time: 0.5, value: 30}]}]},
        {name: "instant"}]})";

// The schema built into the program tells the converter the field names, so the sources can leave
// out whatever has its default.
inline std::string skeletonFile(const std::string& source)
{
    return tools::FlatText::of<engine::skeleton::FigureBinarySchema>().toBytes(source, "figure");
}

inline std::string atlasFile(const std::string& source)
{
    return tools::FlatText::of<engine::skeleton::AtlasBinarySchema>().toBytes(source, "atlas");
}

/// The figure above in the folder "figure".
class SkeletonTest : public EngineTest {
public:
    SkeletonTest()
    {
        engine::Files::setAssetRoot(folder.path());
        write("figure", kFigure);
    }
    // The order matters: dropUnused keeps data that a node still uses, so the engine ends first.
    // Otherwise the next test would get this test's "figure" instead of reading its own folder.
    ~SkeletonTest() override
    {
        endEngine();
        engine::SkeletonLibrary::dropUnused();
    }

    // Changes only the files. A folder that was already loaded, or that failed to load, keeps its
    // old result until the library drops it.
    void write(const std::string& name, const std::string& figure, const std::string& atlas = kAtlas) const
    {
        folder.write(name + "/skeleton.skel", skeletonFile(figure));
        folder.write(name + "/skeleton.atlas", atlasFile(atlas));
    }

    // The figure is in the scene, so frames advance it. Tests that use Skeleton::create alone move
    // the figure by hand.
    static engine::Skeleton* addFigure() { return add(engine::Skeleton::create("figure")); }

    TemporaryFolder folder;
};
