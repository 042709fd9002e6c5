// Offers that are free, or cost only an ad.
#include "tests/life/Belongings.h"
#include "tests/life/Habits.h"
#include "tests/life/Person.h"

using namespace engine;

namespace life {
namespace {

bool nothingMore(Person&) { return true; }
bool openPresent(Person& me) { return me.tap("btn_collect", 1.5) && me.isGranted("TimeRewardEvents"); }
bool claim(Person& me) { return me.tap("btn_claim", 1.5) && me.isGranted("gifts/Do"); }
bool turnCalendar(Person& me)
{
    if (!me.tap("btn_change", 1.5)) return false;
    me.tap("PopupBasicNotice/\"OK\"", 1.5);  // a question that appears while gifts are left
    return me.isGranted("Dailygifts/Change");
}

void takeQuests(Person& me)
{
    me.tapWhilePossible("btn_quest_*");
    if (me.tap("\"Achievements\"")) me.tapWhilePossible("btn_quest_*");
    if (me.tap("\"Adventure Pass\"")) me.tapWhilePossible("btn_milestone_*");
}

bool readMail(Person& me)
{
    if (!me.taps({"mail_*", "PopupMessageDetail/btn_collect"})) return false;
    me.wait(1);
    me.closeDownTo("btn_delete_read");
    if (me.tap("btn_delete_read")) me.tap("PopupBasicNotice/\"OK\"");
    return true;
}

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
    me.tapWhilePossible("container/btnClaim/_notice_node");
    if (me.tap("list_menu/\"Wheel\"") && me.sees("btn_lottery/_notice_node") && me.tap("btn_lottery")) me.wait(8);
    for (const char* page : {"list_menu/\"Explore\"", "list_menu/\"Tasks\""}) {
        if (me.tap(page)) me.tapWhilePossible("container/btnClaim/_notice_node");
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

void takeShopGifts(Person& me)
{
    if (me.tap("shop_menu_3", 1.5)) me.buy("product_31100001");
    if (me.tap("shop_menu_4", 1.5) && !me.sees("\"Merchant's Gift (0/1)\"")) me.buy("product_31200001");
    if (has("ruby", 60) && !me.sees("\"12 Dungeon Keys (0/2)\"")) me.buy("product_31200011");
}

bool drawForAnAd(Person& me)
{
    if (me.taps({"box_31420001", "btn_draw_3"})) me.tap("btn_skip", 3);
    return me.isGranted("ShopBoxHeroes/Select");
}

constexpr Habit kHabits[] = {
    {"mission", "btn_mission_collect", nothingMore},
    {"new content", "btn_new_content", nothingMore},
    {"time reward", "btn_time_reward", openPresent, 1, 10 * kMinute},
    {"quests", "btn_side_quest", gainful<takeQuests>, 3, 12 * kMinute},
    {"hundred draws", "btn_side_hundred_draw", gainful<takeHundredDraws>, 11, kHour},
    {"daily gift", "btn_side_gift", claim, 2, 6 * kHour},
    {"gift calendar", "btn_side_gift", turnCalendar, 31, 6 * kHour},
    {"event gift", "btn_side_event_gift", claim, 4, 6 * kHour},
    {"shop gifts", "btn_menu_shop", gainful<takeShopGifts>, 4, 6 * kHour},
    {"ad draw", "btn_menu_shop", drawForAnAd, 5, 6 * kHour},
    {"events", "btn_side_events", gainful<joinEvents>, 13, 12 * kHour},
    {"ranks", "btn_side_ranking", race, 16, 12 * kHour},
    {"mail", "btn_side_mail", readMail, 1, 12 * kHour},
    {"cartoons", "btn_option", gainful<readCartoon>, 2, 12 * kHour},
};

}  // namespace

std::span<const Habit> offerHabits() { return kHabits; }

}  // namespace life
