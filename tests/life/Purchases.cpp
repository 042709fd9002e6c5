// What the player buys with money, and with the rubies that cost money.
#include "modes/tower/TowerManager.h"
#include "tests/life/Belongings.h"
#include "tests/life/Fights.h"
#include "tests/life/Habits.h"
#include "tests/life/Person.h"

using namespace engine;

namespace life {
namespace {

constexpr std::string_view kBuy = "Buys/Do";

// --- With money

bool buyRubies(Person& me) { return me.tap("shop_menu_3", 1.5) && me.buy("product_31100023/\"$99.99\""); }
bool buyChest(Person& me) { return me.tap("shop_menu_6", 1.5) && me.buy("product_31200202"); }

bool buyAdventurePass(Person& me)
{
    if (!me.tap("shop_menu_6", 1.5) || !me.buy("product_31200211")) return false;
    me.goHome();
    return me.taps({"btn_side_quest", "\"Adventure Pass\"", "btn_milestone_vip_*"}) && me.isGranted("GameContents/Do/Vip");
}

bool buyTowerPass(Person& me)
{
    if (!me.tap("shop_menu_6", 1.5) || !me.buy("product_31200212")) return false;
    me.goHome();
    if (!me.taps({"btn_menu_dungeon", "btn_dungeon_tower"})) return false;
    return me.tap(format("floor_%d/btn_pass_reward", TowerManager::getInstance()->getLastClearRank()), 3) && me.isGranted("reward/vip");
}

/// The pack's only button buys it, and then claims its first day.
bool buyAndClaim(Person& me, std::string_view button)
{
    if (!me.tap(button, 1.5) || !me.isGranted(kBuy)) return false;
    me.wait(1.5);
    return me.tap(format("%s/\"Collect\"", button), 2) && me.isGranted("/11002");
}

bool buyFirstPack(Person& me) { return buyAndClaim(me, "btn"); }
bool buyValuePacks(Person& me) { return buyAndClaim(me, "btn_1") && me.tap("btn_2", 2) && me.isGranted("/11023"); }
bool buyChainLink(Person& me) { return me.tap("btn_buy", 1.5) && me.isGranted(kBuy); }
bool buyFund(Person& me) { return buyChainLink(me) && me.tap("list/0/btn_claim", 3) && me.isGranted("/11005"); }

bool signContract(Person& me)
{
    if (!me.taps({"contract_31500002/btn_contract", "btn_buy"}) || !me.isGranted(kBuy)) return false;
    return me.tap("\"Collect\"", 3) && me.isGranted("Contractgifts/Do");
}

// --- With rubies

bool openMileageChest(Person& me) { return me.taps({"shop_menu_6", "btn_mileage", "btn_buy"}) && me.isGranted("ShopBoxes/Select"); }
bool buyBuff(Person& me) { return me.taps({"shop_menu_3", "shop_menu_4"}) && me.buy("product_31200022"); }

bool drawFeaturedHero(Person& me)
{
    if (me.taps({"box_31420011", "btn_draw_2"})) me.tap("btn_skip", 2);
    return me.isGranted("ShopBoxHeroes/Group");
}

bool drawRareHero(Person& me)
{
    if (me.taps({"box_31420021", "btn_draw_*"})) me.tap("btn_skip", 2);
    return me.isGranted("ShopBoxHeroes/HighGrade");
}

bool craftTen(Person& me)
{
    if (me.taps({"cost_30100003", "btn_count", "btn_count", "\"Craft x10\""})) me.tap("btn_skip", 2);
    return me.isGranted("ShopBoxesCraft/Group");
}

bool changeArtifact(Person& me)
{
    return me.taps({"\"Artifacts\"", "btn_artifact_1", "btn_artifact_change", "btn_accept"}) && me.tap("btn_keep", 5) &&
           me.isGranted("Artifacts/Change");
}

/// Clears games without playing until the tickets are used up, and buys another.
bool buyTreasureTicket(Person& me)
{
    if (!pickTreasureGame(me)) return false;
    for (int runs = 0; runs < 4 && me.tap("btn_instant"); ++runs) {
        me.wait(3);
        me.closeDownTo();
        me.tap("card_24*", 2);
        me.wait(1);
    }
    if (me.tap("btn_buy_ticket")) me.tap("PopupBasicNotice/\"OK\"");
    return me.isGranted("User/Extra");
}

/// Gives up fights until the tickets are used up, and buys another.
bool buyLeagueTicket(Person& me)
{
    me.wait(1);
    for (int fights = 0; fights < 5 && me.sees("\"Fight!\""); ++fights) {
        fight(me, ModeType::BattleLeague, "btn_action", [&] { me.taps({"btn_forfeit", "btn_notice_right"}); });
        me.closeDownTo();
    }
    return me.tap("btn_action", 2) && me.isGranted("Events/Extra");
}

constexpr Habit kPurchases[] = {
    {"rubies", "btn_menu_shop", buyRubies},
    {"monthly chest", "btn_menu_shop", buyChest},
    {"adventure pass", "btn_menu_shop", buyAdventurePass},
    {"tower pass", "btn_menu_shop", buyTowerPass},
    {"first pack", "btn_side_first_charge", buyFirstPack},
    {"value packs", "btn_side_value_pack", buyValuePacks},
    {"chain pack", "btn_side_chain_pack", buyChainLink},
    {"fund", "btn_side_fund", buyFund},
    {"contract", "btn_side_contract", signContract},
    {"mileage", "btn_menu_shop", openMileageChest},
    {"buff", "btn_menu_shop", buyBuff},
    {"pick-up draw", "btn_menu_shop", drawFeaturedHero},
    {"rare draw", "btn_menu_shop", drawRareHero},
    {"ten crafts", "UIBlackSmith", craftTen},
    {"artifact change", "btn_menu_party", changeArtifact},
    {"treasure ticket", "btn_menu_dungeon", buyTreasureTicket},
    {"league ticket", "btn_menu_league", buyLeagueTicket},
};

}  // namespace

std::span<const Habit> purchases() { return kPurchases; }

}  // namespace life
