// Opens and closes the game's screens. With SHOTS, SHOTS_LANGUAGE and SHOTS_SIZE it gives their pictures; SCREEN_ROUNDS=100 is a long run.
#include "tests/PlayerTest.h"
#include "tests/screens/ScreenList.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

class Screens : public PlayerTest {
protected:
    void open(const ScreenWay& screen)
    {
        for (const std::string& step : split(screen.way, " ")) ASSERT_TRUE(walk("tap " + step));
        play(1);
    }

    /// Toasts, bubbles and blinking marks come and go.
    static std::size_t fewestObjects()
    {
        std::size_t fewest = SIZE_MAX;
        for (int frame = 0; frame < 20 * 60; ++frame, frames()) fewest = std::min(fewest, Object::living());
        return fewest;
    }

    void close()
    {
        const auto isOpen = [] { return UIController::getInstance()->hasPopups() || shown("BottomMenu"); };
        for (int press = 0; press < 8 && isOpen(); ++press) {
            back();
            play(0.6);
        }
        ASSERT_FALSE(isOpen());
    }
};

}  // namespace

TEST_F(Screens, CloseWithTheBackKeyAndLeaveAsManyObjectsAfterManyVisitsAsAfterOne)
{
    const char* wanted = std::getenv("SCREEN_ROUNDS");
    startAs("late");
    play(8);
    shot("stage");
    PlayHold stillness;
    stillness.take();

    for (const ScreenWay& screen : kScreens) {
        SCOPED_TRACE(screen.name);
        std::vector<std::size_t> objects;
        for (int round = 0; round < (wanted ? toInt(wanted) : 4); ++round) {
            open(screen);
            if (round == 0) shot(screen.name);
            close();
            objects.push_back(fewestObjects());
        }
        EXPECT_LE(objects.back(), objects.front() + 2) << "a bubble may be up all the while: " << testing::PrintToString(objects);
    }
}
