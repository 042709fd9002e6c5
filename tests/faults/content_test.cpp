// Starts the game with one table of its content missing or empty. TABLE_STEP=1 tries every table.
#include "data/Database.h"
#include "data/WorkingCopy.h"
#include "engine/storage/Sqlite.h"
#include "tests/PlayerTest.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr int kMostTables = 130;
constexpr std::string_view kReadByTheServerOnly[] = {"tb_dungeon_extra_cost", "tb_dungeon_tower_climber", "tb_pvp_battle_league_rival",
                                                     "tb_shop_box_pickup",    "tb_shop_box_product",      "tb_shop_box_rate",
                                                     "tb_shop_contract_part"};

class BrokenContent : public PlayerTest, public testing::WithParamInterface<std::tuple<const char*, int>> {
protected:
    /// Returns the table's name; empty if there aren't so many.
    static std::string breakTable(const std::string& command, int number)
    {
        EXPECT_TRUE(DB::prepareWorkingCopy());
        const auto database = sqlite::open(DB::Database::getPath().c_str(), SQLITE_OPEN_READWRITE);
        sqlite::setKey(database.get(), DB::Database::getKey());
        auto tables =
            sqlite::prepare(database.get(), format("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY 1 LIMIT %d, 1", number));
        const std::string name(sqlite3_step(tables.get()) == SQLITE_ROW ? sqlite::text(tables.get(), 0) : "");
        tables.reset();
        EXPECT_TRUE(name.empty() || sqlite::run(database.get(), (command + " " + name).c_str()));
        return name;
    }

    void lookAt(std::string_view way)
    {
        for (int press = 0; press < 4 && UIController::getInstance()->isOpenPopup() && !Director::isEnding(); ++press) {
            back();
            play(0.5);
        }
        for (const std::string& name : split(way, " ")) {
            if (Director::isEnding() || !shown(name)) return;
            tap(name);
            play(1);
        }
    }
};

int step()
{
    const char* wanted = std::getenv("TABLE_STEP");
    return wanted ? std::atoi(wanted) : 30;
}

}  // namespace

// The sanitizers notice crashes.
TEST_P(BrokenContent, CausesWarningsButNoCrash)
{
    allowWarning("");
    const std::string table = breakTable(std::get<0>(GetParam()), std::get<1>(GetParam()));
    if (table.empty()) GTEST_SKIP() << "there aren't so many tables";
    std::printf("%s %s\n", std::get<0>(GetParam()), table.c_str());
    std::fflush(stdout);

    server().setWelcome({server::savedPlayer("mid").value()});
    launch();
    ASSERT_TRUE(pressOnUntil([] { return Director::isEnding() || (sceneType() == Scenes::Stage && !isLoading()); })) << "the boot hangs";
    if (std::ranges::count(kReadByTheServerOnly, table) == 0) EXPECT_THAT(warnings(), testing::Contains(testing::HasSubstr(table)));
    play(8);
    for (const char* way :
         {"btn_menu_hero hero_10100501 btnLevelup", "btn_menu_party btn_equipped_group", "btn_menu_dungeon btn_dungeon_boss",
          "btn_menu_dungeon btn_dungeon_tower", "btn_menu_dungeon btn_dungeon_treasure", "btn_menu_dungeon btn_dungeon_daily card_28000401",
          "btn_menu_league", "btn_menu_shop box_31420001", "btn_side_inventory", "UIBlackSmith", "UIWagon", "btn_side_quest",
          "btn_side_gift", "btn_missions"})
        lookAt(way);
}

INSTANTIATE_TEST_SUITE_P(Table, BrokenContent,
                         testing::Combine(testing::Values("DROP TABLE", "DELETE FROM"), testing::Range(0, kMostTables, step())));
