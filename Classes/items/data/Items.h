#pragma once

#include <string>

/// Everything that a player can own is identified by a category and an item id. Both are plain numbers in rows and answers.
struct ItemCategory {
    enum : int {
        None = 0,
        Hero = 1011,
        HeroStone = 1017,
        GoldCollect = 3001,
        Package = 3002,
        FunctionBuff = 3012,
        Stone = 3013,
        Ticket = 3015,
        Goods = 3016,
        Equipment = 3021,
        Artifact = 3031,
        SingleItem = 3041,
        RelicStone = 3042,
        Skin = 3051,
        PackageItem = 3321,
        RealMoney = 3991,

        // The basic resources.
        Gold = 3992,
        Ruby = 3993,
        DungeonKey = 3994,
        LevelStone = 3995,
        AdCount = 3996,
        KCoin = 3997,
        Wood = 3998,
    };
};

struct ItemId {
    enum : int {
        Gold = 30100002,
        Ruby = 30100003,
        DungeonKey = 30100004,
        LevelStone = 30100005,
        AdCount = 30100006,
        KCoin = 30100007,
        Wood = 30100008,
        HeroStone = 30120001,  ///< of one hero, whose id is stored with it
        AllHeroStones = 30120002,
        MileageTicket = 33330101,
        FormationGoods = 33501001,
        LeagueMedal = 33501002,
    };
};

/// The notice ids of the bag: for the whole bag, a tab, a piece of equipment or a hero's stones.
namespace InventoryMark {
inline constexpr int kBag = 150000;
constexpr int of(int id) { return int(unsigned(kBag) + unsigned(id)); }
}  // namespace InventoryMark

namespace DB::Struct {

/// What the rows of goods, tickets and stones begin with: the part where the resource manager keeps the count.
struct OwnedItem {
    int Id = 0;
    int ItemCategory = 0;
    int Quantity = 0;
    int EquipmentType = 0;  ///< for a stone: what it is used for
};

/// How an item is shown.
struct ItemResData {
    int Id = 0;  ///< for hero stones, the hero's id
    int ItemCategory = 0;
    int Grade = 1;
    std::string Name;
    std::string Type;
    std::string Icon;
    std::string InboxIcon;  ///< shown in item icons
    std::string DetailsText;
};

}  // namespace DB::Struct
