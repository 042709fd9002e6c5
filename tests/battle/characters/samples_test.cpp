#include "engine/skeleton/Skeleton.h"
#include "tests/GameTest.h"

using namespace engine;

namespace {

class SampleSkeletons : public GameTest {
public:
    /// Adds a figure frozen at a fraction of an animation.
    static void addStill(const std::string& name, const std::string& animation, float share, Vec2 position, float scale)
    {
        Skeleton* figure = Skeleton::create("res/local/spine/sample/" + name);
        ASSERT_NE(figure, nullptr) << name;
        const Playback playback = figure->play(animation, false);
        EXPECT_TRUE(playback) << name << " " << animation;
        figure->advance(playback.length * share);
        figure->pause();
        figure->setPosition(position);
        figure->setScale(scale);
        add(figure);
    }
};

}  // namespace

TEST_F(SampleSkeletons, EveryRigDrawsItsAnimations)
{
    addStill("curtain", "open", 0.42f, {360, 640}, 1);
    const std::pair<const char*, float> moments[] = {{"idle", 0},       {"run", 0.5f},    {"attack", 0.3f},
                                                     {"attack", 0.52f}, {"skill", 0.42f}, {"death", 1}};
    float y = 1130;
    for (const char* name : {"knight", "wizard", "archer", "boar", "dragon", "bat"}) {
        float x = -60;
        for (const auto& [animation, share] : moments) addStill(name, animation, share, {x += 120, y}, 0.7f);
        y -= 150;
    }
    float x = -70;
    for (const char* name : {"emblem", "halo", "burst", "swipe", "spinner"}) {
        addStill(name, "idle", 0.25f, {x += 144, 270}, 0.7f);
        addStill(name, "idle", 0.6f, {x, 100}, 0.7f);
    }
    picture();
    shot("skeletons");
    EXPECT_EQ(warnings(), std::vector<std::string>());
}
