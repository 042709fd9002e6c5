// Opens and closes the game's screens. With SHOTS, SHOTS_LANGUAGE and SHOTS_SIZE it gives their pictures; SCREEN_ROUNDS=100 is a long run.
#include "tests/PlayerTest.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

struct Screen {
    const char* name;
    const char* way;  // what is tapped, from the stage
};

constexpr Screen kScreens[] = {
    {"roster", "btn_menu_hero"},
    {"hero", "btn_menu_hero hero_10100501"},
    {"skills", "btn_menu_hero hero_10100501 node_btn_2/0"},
    {"equipment", "btn_menu_hero hero_10100501 node_btn_3/0"},
    {"party", "btn_menu_party"},
    {"formations", "btn_menu_party btn_equipped_group"},
    {"dungeons", "btn_menu_dungeon"},
    {"boss_dungeon", "btn_menu_dungeon btn_dungeon_boss"},
    {"relic_dungeon", "btn_menu_dungeon btn_dungeon_relic"},
    {"daily_choice", "btn_menu_dungeon btn_dungeon_daily"},
    {"daily_dungeon", "btn_menu_dungeon btn_dungeon_daily card_28000401"},
    {"treasure", "btn_menu_dungeon btn_dungeon_treasure"},
    {"tower", "btn_menu_dungeon btn_dungeon_tower"},
    {"tower_ranks", "btn_menu_dungeon btn_dungeon_tower btn_ranking"},
    {"league", "btn_menu_league"},
    {"shop", "btn_menu_shop"},
    {"shop_goods", "btn_menu_shop shop_menu_3"},
    {"summon", "btn_menu_shop box_31420001"},
    {"bag", "btn_side_inventory"},
    {"smithy", "UIBlackSmith"},
    {"wagon", "UIWagon"},
    {"drops", "btn_drop_info"},
    {"quests", "btn_side_quest"},
    {"missions", "btn_missions"},
    {"mail", "btn_side_mail"},
    {"ranks", "btn_side_ranking"},
    {"daily_gift", "btn_side_gift"},
    {"event_gift", "btn_side_event_gift"},
    {"effects", "btn_side_effects"},
    {"events", "btn_side_events"},
    {"hundred_draws", "btn_side_hundred_draw"},
    {"contracts", "btn_side_contract"},
    {"funds", "btn_side_fund"},
    {"first_charge", "btn_side_first_charge"},
    {"value_pack", "btn_side_value_pack"},
    {"chain_pack", "btn_side_chain_pack"},
    {"options", "btn_option"},
    {"cartoons", "btn_option slot_cartoon"},
};

class Screens : public PlayerTest {
protected:
    void open(const Screen& screen)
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

    for (const Screen& screen : kScreens) {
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
