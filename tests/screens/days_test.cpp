// Screens that stay open when a new day begins on the server. DAYS_SCREENS=all visits all screens in ScreenList.h, and
// DAYS_SCREENS="tower league" only these.
#include "app/TimeManager.h"
#include "engine/scene/Input.h"
#include "engine/ui/Text.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "server/Content.h"
#include "server/Player.h"
#include "tests/PlayerTest.h"
#include "tests/screens/ScreenList.h"
#include "ui/UIController.h"
#include "ui/popups/PopupInterface.h"
#include "ui/widgets/CustomUI.h"

#include <regex>

using namespace engine;
using namespace testing;

namespace {

class Days : public PlayerTest {
protected:
    /// Uses up everything that is renewed every hour, day or week.
    void useUpEverything()
    {
        using server::contentRows;
        const std::int64_t now = server().now();
        server::Json& player = stored();
        for (const int playType : {2, 4, 6}) player["Tickets"][playType] = {{"Filled", now}, {"Left", 0}, {"Bought", 2}};
        for (const char* table : {"tb_shop_special", "tb_shop_stone_hero"}) {
            for (const auto& row : contentRows(table)) {
                const std::int64_t group = row.numberAt("BuyGroup");
                player["Bought"][group != 0 ? group : row.numberAt("Id")] = {{"Count", row.get("SellCount")}, {"Time", now}};
            }
        }
        for (const auto& row : contentRows("tb_shop_contract")) player["Contracts"][row.numberAt("Id")] = {{"Claims", 1}, {"Time", now}};
        for (const auto& row : contentRows("tb_shop_box")) player["Boxes"][row.numberAt("Id")] = {{"Count", 30}, {"Time", now}};
        for (const auto& row : contentRows("tb_advertise_reward"))
            player["Ads"][row.numberAt("AdvType")] = {{"Count", row.get("RewardLimit")}, {"Time", now}};
        for (const auto& row : contentRows("tb_quest_daily")) {
            player["Dailies"][row.numberAt("Id")] = {{"Time", now}, {"GoalType", row.get("GoalType")}};
            player["Goals"][row.numberAt("GoalType")] = {{"Total", 1'000'000}, {"Today", 100'000}, {"Time", now}};
        }
        for (const char* gifts : {"DailyGifts", "EventGifts"}) {
            player["Claimed"][gifts] = now;
            const server::Json calendars = player.get(gifts);
            for (const auto& [id, calendar] : calendars.members()) player[gifts][id]["UpdatedAt"] = server::timeText(now);
        }
        for (const char* count : {"Counted", "EnterTicket", "ExtraCount"}) player["League"][count] = 0;
        player["League"]["Counted"] = player["CreatedAt"] = now;
        player["League"]["ExtraCount"] = 3;
    }

    void open(const ScreenWay& screen)
    {
        stillness_.reset();
        relaunch();
        ASSERT_TRUE(reach(Scenes::Stage));
        stillness_.emplace().take();  // a fight would change counts, too
        walk("dismiss");
        for (const std::string& step : split(screen.way, " ")) ASSERT_TRUE(walk("tap " + step));
        play(1.5);
    }

    /// Opens each screen with everything used up, and lets the time pass. Then the screen must read the same as after opening it again.
    template <class F>
    void compareAfter(std::string_view screens, F pass)
    {
        const char* wanted = std::getenv("DAYS_SCREENS");
        const std::string chosen = format(" %s ", wanted ? wanted : screens);
        startAs("late");
        for (const ScreenWay& screen : kScreens) {
            if (chosen != " all " && chosen.find(" " + std::string(screen.name) + " ") == chosen.npos) continue;
            if (std::string_view(screen.name) == "announcement") continue;  // there are none on a Sunday
            SCOPED_TRACE(screen.name);
            Clock::advance(double(clock().getAfterWeek()) - 600);
            useUpEverything();
            open(screen);
            shot(format("%s_before", screen.name));
            pass();
            shot(format("%s_after", screen.name));
            const auto stayed = read();
            open(screen);
            EXPECT_EQ(stayed, read());
        }
    }

    static void playPast(std::int64_t secondsLeft)
    {
        Clock::advance(double(secondsLeft) - 1);
        play(4);
    }

    static const TimeManager& clock() { return *TimeManager::getInstance(); }

    /// The texts in the open menus and popups, and which of their buttons are enabled.
    static std::vector<std::string> read()
    {
        std::vector<std::string> found;
        for (Node* node : UIController::getInstance()->getMenuUI()->getChildren()) {
            if (node->getName() == "BottomMenu" || dynamic_cast<PopupInterface*>(node)) readBelow(node, found);
        }
        return found;
    }

    static void readBelow(Node* node, std::vector<std::string>& found)
    {
        static const std::regex changing(".*[0-9]:[0-9][0-9].*|[0-9.]+[A-Z]");  // the rest of the day, and large earnings
        if (!node->isVisible()) return;
        if (const auto* text = dynamic_cast<Text*>(node); text && !std::regex_match(text->getString(), changing))
            found.push_back(text->getString());
        if (const auto* button = dynamic_cast<CustomUI*>(node); button && node->getName().starts_with("btn"))
            found.push_back(node->getName() + (button->isTouchEnabled() ? " is on" : " is off"));
        for (Node* child : node->getChildren()) readBelow(child, found);
    }

private:
    std::optional<PlayHold> stillness_;
};

}  // namespace

TEST_F(Days, AScreenThatStaysOpenOverASundayNightReadsTheSameAsWhenOpenedAgain)
{
    compareAfter("treasure league shop_goods quests rates", [] {
        playPast(clock().getAfterDay());
        playPast(clock().getAfterDay() - 16 * 3600);  // new gifts come at eight in the morning
    });
}

TEST_F(Days, SoDoesAScreenAfterADayInTheBackground)
{
    compareAfter("daily_dungeon tower", [] {
        Input::background();
        frames();
        Director::step(86400);
        Input::foreground();
        play(3);
    });
}

TEST_F(Days, ButtonsAreMarkedWhenTheirTimeHasCome)
{
    startAs("late");
    Clock::advance(double(clock().getAfterWeek()) - 600);
    useUpEverything();
    const std::int64_t now = server().now();
    stored()["Races"] = {{"1", {{"Week", server::weekOf(now)}, {"Start", 0}}}};
    for (const auto& row : server::contentRows("tb_quest_achieve")) stored()["Achievements"][row.numberAt("Id")] = row.get("MaxDifficulty");
    for (const auto& row : server::contentRows("tb_game_content")) {
        for (const char* track : {"Milestones", "VipMilestones"}) stored()["Done"][track][row.numberAt("ContentNo")] = now;
    }
    stored()["LoginPacks"]["1"] = now - server::kDay + 1800;
    stored()["Done"]["LoginPacks"]["101"] = now;
    relaunch();
    ASSERT_TRUE(reach(Scenes::Stage));
    walk("dismiss");

    using enum SideMenu;
    const auto marked = [] {
        std::vector buttons{Quest, Ranking, ShopContract, FirstCharge, DailyGift, EventGift};
        std::erase_if(buttons, [](SideMenu button) { return !UIMenuNoticeController::getInstance()->isNotice(int(button)); });
        return buttons;
    };
    EXPECT_THAT(marked(), IsEmpty());
    playPast(clock().getAfterDay());
    EXPECT_THAT(marked(), ElementsAre(Quest, Ranking, ShopContract));
    playPast(1800);
    EXPECT_THAT(marked(), ElementsAre(Quest, Ranking, ShopContract, FirstCharge)) << "a pack's next day begins at the hour of its purchase";
    playPast(clock().getAfterDay() - 16 * 3600);
    EXPECT_THAT(marked(), ElementsAre(Quest, Ranking, ShopContract, FirstCharge, DailyGift, EventGift));
}
