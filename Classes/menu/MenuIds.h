#pragma once

// Menus and tabs are identified by their content ids, which are plain numbers in tables, marks and events.

/// The screens of the bottom menu.
struct MainMenu {
    enum : int {
        None = -1,
        HeroList = 9999,
        Hero = 10000,
        Party = 20000,
        DungeonList = 29999,
        BossDungeon = 31000,
        RelicDungeon = 32000,
        TreasureDungeon = 33000,
        DailyDungeon = 34000,
        Tower = 35000,
        Shop = 60000,
        BattleLeague = 81000,
    };

    /// The button of the bottom bar that a menu belongs to.
    static constexpr int buttonOf(int menu)
    {
        if (menu == Hero) return HeroList;
        return menu >= BossDungeon && menu <= Tower ? DungeonList : menu;
    }
};

/// The tabs of the hero screen, the party screen and the quest popup, and other things with marks inside a menu.
struct SubMenu {
    enum : int {
        None = -1,
        HeroLevel = 11000,
        HeroSkill = 12000,
        HeroEquipment = 13000,
        HeroSkin = 13100,
        PartyBuff = 21000,
        PartyArtifact = 22000,
        PartyFormation = 23000,
        PartySupport = 24000,  ///< a supporter's slot has this id plus the slot's number
        DailyQuest = 51000,
        Achievement = 52000,
        AdventurePass = 53000,
        Cartoons = 100000,  ///< in the options
    };
};

/// A side button, named after the content that it opens.
enum class SideMenu : int {
    StageAuto = -1,
    StaffConsole = 2,
    BlackSmith = 42000,
    Quest = 50000,
    ShopContract = 68000,
    Mail = 70000,
    DailyGift = 71000,
    EventGift = 71100,
    Ranking = 72000,
    OwnedEffect = 73000,
    Setting = 110000,
    UserInventory = 150000,
    FirstCharge = 170000,
    ValuePack = 171000,
    ChainPack = 171001,
    Fund = 171002,
    PartnerEvents = 171003,
    HundredDraw = 171004,
};

namespace MenuEvent {
inline constexpr const char* Close = "close.menu";  ///< closes the open bottom menu; with its id
inline constexpr const char* ShowButtonBar = "change.state.bottom.menu.ui";
inline constexpr const char* ShowHeroBar = "change.state.bottom.hero.ui";
inline constexpr const char* MoveShop = "move.shop";                  ///< makes the open shop show the tab with that number
inline constexpr const char* RemoveSideMenu = "RemoveSideMenu";       ///< an offer is used up; with its SideMenu
inline constexpr const char* ContentsReleased = "contents.released";  ///< by the player's zone; with the next one to be released
inline constexpr const char* Unlocked = "content.unlocked";           ///< with its content id
}  // namespace MenuEvent
