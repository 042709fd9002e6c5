// Opens and closes the game's screens. SHOTS, SHOTS_LANGUAGE and SHOTS_SIZE save pictures of them; SCREEN_ROUNDS=100 makes a long run.
#include "desktop/Sight.h"
#include "tests/PlayerTest.h"
#include "tests/screens/ScreenList.h"
#include "ui/ColorHelper.h"
#include "ui/UIController.h"
#include "ui/widgets/CustomButton.h"

using namespace engine;

namespace {

class Screens : public PlayerTest {
protected:
    void open(const ScreenWay& screen)
    {
        for (const std::string& step : split(screen.way, " ")) ASSERT_TRUE(walk("tap " + step));
        play(1);
    }

    /// The smallest number of objects in a while, because toasts, bubbles and blinking marks come and go.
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

    /// Buttons that look disabled but can be touched, except the tab that is open.
    static std::vector<Hold<Button>> grayButtons()
    {
        std::vector<Hold<Button>> buttons;
        for (Node* node : desktop::findAllShown("*")) {
            auto* button = dynamic_cast<Button*>(node);
            const bool isTab = node->getName().starts_with("tab_") || node->getName().starts_with("btn_tree_");
            const bool isOverlay = node->getName() == "btn_notification";  // its owner is checked
            if (!button || isTab || isOverlay || !isGray(*button)) continue;
            EXPECT_TRUE(isOfCode(*button) || button->isTouchEnabled()) << node->getName() << " says nothing";
            if (desktop::wouldGetTouch(*button)) buttons.emplace_back(button);
        }
        return buttons;
    }

    static bool isOfCode(const Button& button) { return dynamic_cast<const CustomUI*>(&button); }  ///< not of a layout file

    static bool isGray(const Button& button)
    {
        if (isOfCode(button)) return dynamic_cast<const CustomButton*>(&button) && !button.isBright();
        return button.getShader() == ::Color::ColorHelper::getGrayScale();
    }

    /// Toasts and popups.
    static std::vector<Hold<Node>> notices()
    {
        const auto& notices = UIController::getInstance()->getMenuUI()->getChildren();
        return {notices.begin(), notices.end()};
    }
};

}  // namespace

TEST_F(Screens, CloseWithTheBackKeyAndLeaveNoObjectsBehind)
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
        EXPECT_LE(objects.back(), objects.front() + 2) << "a bubble may have been open all the time: " << testing::PrintToString(objects);
    }
}

TEST_F(Screens, SayWhyAButtonIsDisabled)
{
    startAs("late", "\nset_res,Gold,0;set_res,Ruby,0;set_res,Wood,0;set_res,StoneCount,0");
    PlayHold stillness;
    stillness.take();
    std::size_t asked = 0;
    for (const ScreenWay& screen : kScreens) {
        open(screen);
        for (const auto& button : grayButtons()) {
            if (!button->isOnScene() || !desktop::wouldGetTouch(*button)) continue;  // a popup has opened on top of it
            const auto before = notices();
            tap(button);
            const auto after = notices();
            const bool isAnswered =
                std::ranges::any_of(after, [&](const auto& notice) { return std::ranges::find(before, notice) == before.end(); });
            EXPECT_TRUE(isAnswered) << screen.name << ": " << button->getName();
            ++asked;
        }
        close();
    }
    EXPECT_GT(asked, 10u);
}
