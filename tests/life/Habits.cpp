#include "tests/life/Habits.h"

#include "data/DataHelper.h"
#include "desktop/Condition.h"
#include "desktop/Sight.h"
#include "desktop/Standing.h"
#include "hero/model/HeroDB.h"
#include "scenes/KorvoSceneController.h"
#include "tests/life/Person.h"

using namespace engine;

namespace life {
namespace {

using DB::Quest::GoalType;

constexpr double kMinute = 60, kHour = 3600;
constexpr int kCinder = 10100304;
constexpr int kFighters[] = {10100501, kCinder, 10100303, 10100301};

FloatsInteger owned(const char* figure) { return desktop::clientStanding()[figure]; }
bool has(const char* figure, std::int64_t count) { return owned(figure) >= FloatsInteger(count); }
const DB::HeroDB::Record& hero(int id) { return *DB::table<DB::HeroDB>().find(id); }
bool isOnStage() { return desktop::isSceneOpen(KorvoSceneController::Stage); }

/// The names of what is shown and switched on, from the first to the last.
std::vector<std::string> choices(std::string_view path)
{
    std::vector<std::string> names;
    for (const Node* node : desktop::findAllShown(path) | std::views::reverse) {
        if (Person::canTap(node->getName())) names.push_back(node->getName());
    }
    return names;
}

/// The deed, as true when it has changed what the player owns. Wood, kcoin and keys also come by themselves.
template <void (*deed)(Person&)>
bool gainful(Person& me)
{
    const auto belongings = [] {
        auto standing = desktop::clientStanding();
        for (const char* figure : {"wood", "kcoin", "keys"}) standing.erase(figure);
        return standing;
    };
    const auto before = belongings();
    deed(me);
    me.wait(0.5);
    return belongings() != before;
}

// --- What is offered

bool nothingMore(Person&) { return true; }
bool claim(Person& me) { return me.tap("btn_claim", 1.5); }
bool collect(Person& me) { return me.tap("btn_collect", 1.5); }

void takeQuests(Person& me)
{
    me.tapWhilePossible("btn_quest_*");
    if (me.tap("\"Achievements\"")) me.tapWhilePossible("btn_quest_*");
    if (me.tap("\"Adventure Pass\"")) me.tapWhilePossible("btn_milestone_*");
}

bool readMail(Person& me) { return me.taps({"mail_*", "PopupMessageDetail/btn_collect"}); }

bool race(Person& me)
{
    int deeds = 0;
    for (const char* tab : {"tab_1", "tab_2"}) {
        me.tap(tab);
        deeds += me.tap("btn_collect") + me.tap("btn_join");
    }
    return deeds > 0;
}

void joinEvents(Person& me)
{
    me.tapWhilePossible("container/btnClaim");
    if (me.tap("list_menu/\"Wheel\"") && me.sees("btn_lottery/_notice_node") && me.tap("btn_lottery")) me.wait(8);
    for (const char* page : {"list_menu/\"Explore\"", "list_menu/\"Tasks\""}) {
        if (me.tap(page)) me.tapWhilePossible("container/btnClaim");
    }
}

void takeHundredDraws(Person& me)
{
    if (me.tap("btnDraw", 1.5)) me.tapWhilePossible("btn_again", 2);
    me.tap("PopupHundredDrawResult/btn_close");
    me.taps({"btnClaim", "btn_confirm"});
}

void readCartoon(Person& me)
{
    if (me.tap("slot_cartoon", 1.5) && me.tap("cartoon_*/spNotice", 1.5)) me.wait(2);
}

// --- What makes stronger

bool tendWagon(Person& me)
{
    int deeds = me.tap("btn_collect") + me.tap("btn_ad");
    for (; me.tap("btn_build", 1); ++deeds) me.closeDownTo("PopupWagon/btn_close");
    return deeds > 0;
}

void buyLevels(Person& me, int id, FloatsInteger goldToKeep)
{
    for (const int step : {100, 10, 1}) {
        const auto isAffordable = [&] {
            return owned("gold") >= goldToKeep + *DB::table<DB::HeroDB>().getLevelData(hero(id).Lv)->getCost(step);
        };
        if (!isAffordable()) continue;
        while (me.reads("lbl_up") != format("+%d", step) && me.tap("btn_up_times")) continue;
        while (isAffordable() && me.tap("btnLevelup")) continue;
    }
}

/// Opens each fighter's screen at that tab, from the roster.
void forFighters(Person& me, std::string_view tab, const Callback<void(int id, int stillToCome)>& deed)
{
    std::vector<int> ids;
    std::ranges::copy_if(kFighters, std::back_inserter(ids), [](int id) { return hero(id).isOwned(); });
    for (int left = int(ids.size()); const int id : ids) {
        if (!me.tap(format("hero_%d", id), 1.5)) return;
        me.tap(tab);
        deed(id, --left);
        me.closeDownTo();
        if (left > 0) me.back();
    }
}

void levelHeroes(Person& me)
{
    forFighters(me, "node_btn_1/0",
                [&](int id, int others) { buyLevels(me, id, owned("gold") * FloatsInteger(others) / FloatsInteger(others + 1)); });
}

void trainHeroes(Person& me)
{
    forFighters(me, "node_btn_2/\"Skills\"", [&](int id, int) {
        if (hero(id).UpgradeReady && me.taps({"btnGradeup", "btn_action"})) me.wait(1);
        me.closeDownTo();
        for (int skill = 1; skill <= hero(id).Grade && has("stones", 100 * std::pow(3, hero(id).Grade - 3)); ++skill) {
            if (me.tap(format("passive_%d", skill))) me.tap("btn_buildup");
            me.closeDownTo();
        }
    });
}

void equipHeroes(Person& me)
{
    forFighters(me, "node_btn_3/\"Equipment\"", [&](int, int) {
        me.tap("btn_onekey_puton");
        for (int type = 1; type <= 4; ++type) {
            if (!me.sees(format("equipment_%d/img_icon", type)) || !me.tap(format("equipment_%d", type))) continue;
            if (me.tap("btn_buildup") && !me.tap("btn_action", 1)) me.taps({"material", "PopupItemList/slot_0", "btn_action"});
            me.closeDownTo();
        }
    });
}

void tidyBag(Person& me)
{
    if (me.taps({"tab_5", "btn_extract_stones"})) me.closeDownTo("tab_1");
    for (int type = 1; type <= 4; ++type) {
        if (me.tap(format("tab_%d", type)) && me.tap("btn_auto_buildup")) me.tap("PopupBasicNotice/\"OK\"");
        me.closeDownTo("tab_1");
    }
}

void craft(Person& me)
{
    if (has("equipment", 60) || me.zone() < 10) {
        if (me.taps({"PopupBlackSmith/btn_extraction", "btn_select_all"})) me.tap("btn_extract");
        me.closeDownTo("PopupBlackSmith/btn_close");
    }
    for (const std::string& price : choices("cost_*")) {
        if (price == "cost_30100003" || !me.tap(price)) continue;
        for (int made = 0; made < 5 && me.tap("btn_make"); ++made) {
            me.tap("btn_skip", 1);
            me.closeDownTo("PopupBlackSmith/btn_close");
        }
        me.tap(price);
    }
}

bool placeHeroes(Person& me)
{
    constexpr int kInParty = 2;
    if (hero(kCinder).isOwned() && hero(kCinder).ActiveState != kInParty)
        return me.taps({"btn_position_6", format("list_heroes/hero_%d", kCinder)});
    return false;
}

bool placeSupporters(Person& me)
{
    constexpr int kOpensInZone[] = {15, 22, 26, 30};
    std::vector<int> others;
    int placed = 0;
    for (const auto* row : DB::table<DB::HeroDB>().getBasicList()) {
        if (!hero(row->Id).isOwned() || std::ranges::count(kFighters, row->Id) > 0) continue;
        hero(row->Id).ActiveState == 1 ? others.push_back(row->Id) : void(++placed);
    }
    if (others.empty() || placed >= 4 || me.zone() < kOpensInZone[placed]) return false;
    return me.taps({"btn_support", format("btn_supporter_%d", placed + 1), format("list_heroes/hero_%d", others.back())});
}

bool raisePassives(Person& me)
{
    int levels = 0;
    for (const char* tree : {"btn_tree_1", "btn_tree_4", "btn_tree_2"}) {
        me.tap(tree);
        for (const std::string& passive : choices("btn_passive_*")) {
            if (me.sees(passive + "/m_lockMask") || !me.tap(passive)) continue;
            levels += me.tapWhilePossible("btn_passive_raise", 1 + me.zone() / 15);
            me.closeDownTo();
        }
    }
    return levels > 0;
}

void raiseFormations(Person& me)
{
    if (!me.tap("btn_equipped_group", 1.5)) return;
    for (const char* group : {"card_group_51001001", "card_group_51001002"}) {
        if (me.tap(format("%s/btn_group_details", group))) me.tapWhilePossible("btn_group_raise", 10);
        me.closeDownTo();
    }
}

void tendArtifacts(Person& me)
{
    if (!me.tap("\"Artifacts\"", 1.5)) return;
    me.wait(1);
    for (int slot = 1; slot <= std::min(me.zone() / 10 + 1, 9); ++slot) {
        me.closeDownTo();
        me.tap(format("btn_artifact_%d", slot));
        me.tap("btn_buy_slot");
        if (me.tap("PopupArtifactMake/btn_accept", 1)) me.tap("btn_keep", 5);
        me.closeDownTo();
        me.tapWhilePossible("btn_artifact_raise", 1 + me.zone() / 10);
        if (me.tap("btn_artifact_grade")) me.tap("btn_accept");
    }
}

void drawHeroes(Person& me)
{
    if (!me.tap("box_31420001", 1.5)) return;
    const bool isFirst = !has("heroes", 5);
    if (me.tap(has("ruby", 1300) || !isFirst ? "btn_draw_2" : "btn_draw_1", 1.5)) me.tap("btn_skip", 2);
}

void takeShopGifts(Person& me)
{
    if (me.taps({"shop_menu_3", "product_31100001"})) me.tap("btn_buy");
    me.wait(1);
    me.closeDownTo();
    if (me.taps({"shop_menu_4", "product_31200011"})) me.tap("btn_buy");
}

// --- Fights

bool fightBoss(Person& me)
{
    const int zone = me.zone();
    if (!me.waitUntil([] { return Person::sees("BossHPBar"); }, 10)) return false;
    do {
        me.waitUntil([] { return !Person::sees("BossHPBar"); }, 10 * kMinute);
    } while (me.waitUntil([] { return Person::sees("BossHPBar"); }, 3));  // a relay
    return me.zone() > zone;
}

/// Taps that, and plays on until the stage is back. True when the result was shown, which it is for a win.
bool fight(Person& me, std::string_view button)
{
    if (!me.tap(button, 1.5)) return false;
    me.tap("PopupBasicNotice/\"OK\"");  // the stage's party will do
    if (!me.waitUntil(std::not_fn(isOnStage), 5)) return false;
    bool hasResult = false;
    const auto isOver = [&] {
        if (isOnStage()) return true;
        for (const char* leave : {"btn_close", "btn_get", "btn_receive", "\"Tap to start\""}) {
            if (me.canTap(leave)) hasResult |= me.tap(leave, 0);
        }
        if (desktop::isSceneOpen(KorvoSceneController::TreasureDungeon) && !me.sees("PopupTreasureResult")) me.tapAt(360, 200);
        return false;
    };
    if (!me.waitUntil(isOver, 4 * kMinute)) me.giveUp("the fight doesn't end");
    me.wait(1);
    return hasResult;
}

/// The highest that is open, and meant for a party of this zone at most.
void chooseRank(Person& me)
{
    for (const std::string& rank : choices("btn_rank_*") | std::views::reverse) {
        me.tap(rank);
        const std::string advice = me.reads("lbCombat");
        if (toInt(advice.substr(std::min(advice.find_first_of("0123456789"), advice.size()))) <= me.zone()) return;
    }
}

bool fightLair(Person& me, std::string_view banner, int lairs)
{
    if (!has("keys", 1) || !me.tap(banner, 1.5)) return false;
    me.wait(1);
    me.tap(format("card_%d", 1 + int(me.getPlayTime()) % lairs));
    chooseRank(me);
    return fight(me, has("keys", 30) && banner == "btn_dungeon_relic" ? "btn_instant" : "btn_enter");
}

bool fightBossDungeon(Person& me) { return fightLair(me, "btn_dungeon_boss", 4); }
bool fightRelicDungeon(Person& me) { return fightLair(me, "btn_dungeon_relic", 1); }

bool fightDailyDungeon(Person& me)
{
    if (!me.taps({"btn_dungeon_daily", "card_28000401"})) return false;
    me.wait(1);
    chooseRank(me);
    return fight(me, "btn_enter");
}

bool huntTreasure(Person& me)
{
    if (!me.tap("btn_dungeon_treasure", 1.5)) return false;
    me.wait(2);
    me.tap("card_24*");
    return !me.sees("btn_ad_ticket") && fight(me, "btn_enter");
}

bool climbTower(Person& me)
{
    if (!me.tap("btn_dungeon_tower", 1.5)) return false;
    me.wait(1);
    const auto isWithinReach = [&] { return 12 + 2 * toInt(me.reads("lbl_floor").erase(0, std::size("Floor"))) <= me.zone(); };
    int floors = 0;
    while (floors < 5 && isWithinReach() && fight(me, "btn_enter")) ++floors;
    return floors > 0;
}

bool fightLeague(Person& me)
{
    me.wait(1);
    if (me.tap("\"Join the league\"", 0)) me.wait(2);
    me.closeDownTo();
    const bool hasFought = me.sees("\"Fight!\"") && fight(me, "btn_action");
    me.closeDownTo();
    me.taps({"btn_ranking", "btn_rank_season", "btnGet"});
    return hasFought;
}

constexpr Habit kHabits[] = {
    {"mission", "btn_mission_collect", 1, 0, nothingMore},
    {"new content", "btn_new_content", 1, 0, nothingMore},
    {"wagon", "UIWagon", 3, 2 * kMinute, tendWagon},
    {"levels", "btn_menu_hero", 1, 2 * kMinute, gainful<levelHeroes>},
    {"boss", "UIChallengeBoss", 1, kMinute, fightBoss},
    {"party", "btn_menu_party", 3, 20 * kMinute, placeHeroes},
    {"daily gift", "btn_side_gift", 2, 6 * kHour, claim},
    {"event gift", "btn_side_event_gift", 4, 6 * kHour, claim},
    {"time reward", "btn_time_reward", 1, 10 * kMinute, collect},
    {"quests", "btn_side_quest", 3, 12 * kMinute, gainful<takeQuests>},
    {"draws", "btn_menu_shop", 4, 15 * kMinute, gainful<drawHeroes>, GoalType::HeroesDrawn},
    {"equipment", "btn_menu_hero", 7, 12 * kMinute, gainful<equipHeroes>, GoalType::Equips},
    {"training", "btn_menu_hero", 5, 30 * kMinute, gainful<trainHeroes>},
    {"passives", "btn_menu_party", 9, 30 * kMinute, raisePassives, GoalType::PassiveBuildUps},
    {"artifacts", "btn_menu_party", 12, 30 * kMinute, gainful<tendArtifacts>, GoalType::ArtifactBuildUps},
    {"boss dungeon", "btn_menu_dungeon", 6, 8 * kMinute, fightBossDungeon, GoalType::BossDungeons},
    {"relic dungeon", "btn_menu_dungeon", 12, 20 * kMinute, fightRelicDungeon},
    {"daily dungeon", "btn_menu_dungeon", 14, 30 * kMinute, fightDailyDungeon, GoalType::DailyDungeons},
    {"treasure", "btn_menu_dungeon", 10, 30 * kMinute, huntTreasure, GoalType::TreasureDungeons},
    {"tower", "btn_menu_dungeon", 18, 30 * kMinute, climbTower, GoalType::TowerFloors},
    {"league", "btn_menu_league", 20, 30 * kMinute, fightLeague, GoalType::LeagueFights},
    {"bag", "btn_side_inventory", 8, 30 * kMinute, gainful<tidyBag>, GoalType::EquipmentBuildUps},
    {"smith", "UIBlackSmith", 8, 30 * kMinute, gainful<craft>, GoalType::ItemsCrafted},
    {"hundred draws", "btn_side_hundred_draw", 11, kHour, gainful<takeHundredDraws>},
    {"supporters", "btn_menu_party", 15, kHour, placeSupporters},
    {"formations", "btn_menu_party", 17, kHour, gainful<raiseFormations>},
    {"shop gifts", "btn_menu_shop", 4, 6 * kHour, gainful<takeShopGifts>},
    {"events", "btn_side_events", 13, 12 * kHour, gainful<joinEvents>},
    {"ranks", "btn_side_ranking", 16, 12 * kHour, race},
    {"mail", "btn_side_mail", 1, 12 * kHour, readMail},
    {"cartoons", "btn_option", 2, 12 * kHour, gainful<readCartoon>},
};

}  // namespace

std::span<const Habit> habits() { return kHabits; }

}  // namespace life
