// Things that a player tries once.
#include "app/Texts.h"
#include "battle/stage/StageController.h"
#include "desktop/Hand.h"
#include "desktop/Sight.h"
#include "engine/scene/Node.h"
#include "net/V2HttpSession.h"
#include "tests/life/Belongings.h"
#include "tests/life/Fights.h"
#include "tests/life/Habits.h"
#include "tests/life/Person.h"

using namespace engine;

namespace life {
namespace {

constexpr std::string_view kConfirm = "btn_notice_right";

// --- Heroes and items

bool wearSkin(Person& me)
{
    const auto gradesGained = [](int id) { return hero(id).Grade - hero(id).BasicData->BasicGrade; };
    const int id = std::ranges::max(ownedHeroes(), {}, gradesGained);
    return me.taps({format("hero_%d", id), "btn_fashion", "skin_1", "skin_1/btn_wear"}) && me.isGranted("heroes/Skin");
}

bool changeOnePiece(Person& me)
{
    return me.taps({format("hero_%d", fightersOf(ModeType::Stage)[4]), "node_btn_3/\"Equipment\"", "equipment_1", "btn_putoff*"}) &&
           me.isGranted("Equipments/Unequip") && me.tap("btn_puton") && me.isGranted("Equipments/Equip/{");
}

bool extractOnePiece(Person& me)
{
    if (!me.tap("tab_1", 1.5)) return false;
    for (int slot = 0; slot < 12 && me.tap(format("slot_%d", slot)); ++slot) {
        if (me.tap("PopupEquipmentInfo/btn_extract") && me.tap(kConfirm)) return me.isGranted("Equipments/Extract");
        me.closeDownTo("tab_1");
    }
    return false;
}

bool extractOneHerosStones(Person& me)
{
    if (!me.taps({"tab_5", "slot_0", "PopupHeroExtract/btn_extract", "PopupHeroExtractDetail/btn_extract"})) return false;
    me.tap(kConfirm);  // asked for a rare hero
    return me.isGranted("heroes/Extract/{");
}

bool extractCommonStones(Person& me)
{
    return me.taps({"tab_5", "btn_extract_stones", "PopupHeroExtractAll/btn_confirm"}) && me.isGranted("heroes/Extract/Under");
}

bool readTips(Person& me) { return me.taps({format("hero_%d", fightersOf(ModeType::Stage)[4]), "btn_tip", "layout_close"}); }

bool readOwnedEffects(Person& me)
{
    return me.waitUntil([] { return Person::sees("PopupOwnedEffect/\"Attack\""); }, 2);
}

bool readMissionList(Person& me)
{
    return me.waitUntil([] { return Person::sees("btn_mission_40*"); }, 2);
}

// --- Dungeons and league

bool clearAtOnce(Person& me)
{
    const auto chooseEasiest = [&] {
        me.taps({"btn_dungeon_boss", "card_1"});
        me.tap("btn_rank_1", 1.5);
    };
    chooseEasiest();
    if (!me.canTap("btn_instant") && fight(me, ModeType::BossDungeon, "btn_enter")) {  // by now, the party wins fast enough for that
        me.goHome();
        me.tap("btn_menu_dungeon", 2);
        chooseEasiest();
    }
    return gains(me, [](Person& me) { me.tap("btn_instant", 2); });
}

bool readTowerRanking(Person& me)
{
    return me.taps({"btn_dungeon_tower", "btn_ranking"}) && me.waitUntil([] { return Person::sees("own_rank"); }, 2);
}

bool readLeagueLists(Person& me)
{
    return me.taps({"btn_log", "btn_ranking", "btn_rank_level"}) && me.isGranted("play/PvP/Leagues/{") &&
           me.waitUntil([] { return Person::sees("ListView/SlotPvPRanking"); }, 2);
}

// --- The stage

bool tapWisp(Person& me)
{
    bool hadFever = false;
    const auto strike = [&] {
        me.tapAt({500, 700}, 0.1);
        hadFever |= me.sees("img_fever");
    };
    return me.tap("btn_dungeon_boss", 1.5) && fight(me, ModeType::BossDungeon, "btn_enter", strike) && hadFever;
}

bool switchAutoBoss(Person& me) { return me.isGranted("Zones/Auto") && me.tap("UIAutoMode", 2); }

bool moveBackAndForth(Person& me)
{
    const auto moveTo = [&](int zone) {
        if (!me.taps({"bgSlot", "btn_move_zone", format("row_zone_%d", zone), kConfirm})) return false;
        me.wait(3);
        me.goHome();
        return me.sees(format("UIZoneMove/\"%d\"", zone));
    };
    return moveTo(StageController::getInstance()->getMoveStageDataList().back()->ZoneNum) && moveTo(me.zone());
}

// --- The options

bool redeemGiftCode(Person& me)
{
    if (!me.taps({"slot_gift_code", "textfield"})) return false;
    desktop::type("welcome\n");
    if (!me.tap("btn_ok") || !me.isGranted("/11012")) return false;
    me.goHome();
    if (!me.taps({"btn_side_mail", "\"Gift code WELCOME\"", "PopupMessageDetail/btn_collect"})) return false;
    return me.tap("btn_delete", 3) && me.isGranted("Messages/Delete/{");
}

bool changeName(Person& me)
{
    if (!me.tap("btn_change", 1.5)) return false;
    desktop::type("Ishmael");
    return me.tap("btn_ok") && me.waitUntil([] { return GameServer::V2HttpSession::getInstance()->getNickname() == "Ishmael"; }, 2);
}

bool trySettings(Person& me)
{
    const auto switchAll = [&] { return me.taps({"btn_music", "btn_effects", "btn_low_spec", "btn_tips", "btn_auto_skill"}); };
    if (!me.tap("slot_settings", 1.5) || !switchAll()) return false;
    me.goHome();
    me.wait(5);
    return me.taps({"btn_option", "slot_settings"}) && switchAll();
}

bool savePower(Person& me)
{
    if (!me.taps({"slot_settings", "btn_power_save", "EcoMode_AutoBossMode"})) return false;
    const FloatsInteger wood = owned("wood");
    me.wait(20);
    const Node* slide = desktop::findShown("UIEcoMode") ? desktop::findShown("slide") : nullptr;
    if (!slide) return false;
    const Vec2 middle = desktop::middleOf(*slide), half{slide->getContentSize().width / 2, 0};
    me.drag(middle - half * 0.8f, middle + half * 1.1f);
    return me.waitUntil([] { return !Person::sees("UIEcoMode"); }, 5) && owned("wood") > wood;
}

bool speakKorean(Person& me)
{
    const auto choose = [&](std::string_view language) {
        if (!me.taps({"slot_language", language, kConfirm})) return false;
        me.wait(3);
        me.enterGame();
        me.goHome();
        return me.tap("btn_option", 3) && me.sees(format("slot_language/\"%s\"", text("ui_0094")));
    };
    const std::string english = text("ui_0094");
    return choose("btn_ko") && text("ui_0094") != english && choose("btn_en") && text("ui_0094") == english;
}

/// Comes back as staff, because only staff can fight the world boss.
bool logOutAndIn(Person& me)
{
    const auto before = desktop::clientStanding();
    me.joinStaff();
    if (!me.taps({"btn_logout", kConfirm})) return false;
    me.wait(3);
    me.enterGame();
    return me.isGranted("Infos/Login") && owned("id") == before.at("id") && owned("levels") == before.at("levels");
}

bool fightWorldBoss(Person& me)
{
    bool hasScored = false;
    if (me.tap("WB_99999101", 1.5)) fight(me, ModeType::WorldBoss, "btn_enter", [&] { hasScored |= toInt(me.reads("lbl_score")) > 0; });
    return hasScored;
}

constexpr Habit kWhims[] = {
    {"skin", "btn_menu_hero", wearSkin},
    {"one piece changed", "btn_menu_hero", changeOnePiece},
    {"one piece extracted", "btn_side_inventory", extractOnePiece},
    {"one hero's stones", "btn_side_inventory", extractOneHerosStones},
    {"common stones", "btn_side_inventory", extractCommonStones},
    {"tips", "btn_menu_hero", readTips},
    {"owned effects", "btn_side_effects", readOwnedEffects},
    {"mission list", "btn_missions", readMissionList},
    {"tower ranking", "btn_menu_dungeon", readTowerRanking},
    {"league lists", "btn_menu_league", readLeagueLists},
    {"instant clear", "btn_menu_dungeon", clearAtOnce},
    {"wisp", "btn_menu_dungeon", tapWisp},
    {"zone move", "", moveBackAndForth},
    {"auto boss", "UIAutoMode", switchAutoBoss},
    {"gift code", "btn_option", redeemGiftCode},
    {"nickname", "btn_option", changeName},
    {"settings", "btn_option", trySettings},
    {"power saving", "btn_option", savePower},
    {"language", "btn_option", speakKorean},
    {"logout", "btn_option", logOutAndIn},
    {"world boss", "btn_test_mode", fightWorldBoss},
};

}  // namespace

std::span<const Habit> whims() { return kWhims; }

}  // namespace life
