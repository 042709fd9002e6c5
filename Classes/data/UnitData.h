#pragma once

namespace DB {

/// Base of the data tables.
class UnitData {
public:
    enum Type : int {
        Artifact = 0,
        Equipment = 1,
        Skin = 2,
        PartyPassive = 3,
        Hero = 4,
        Stat = 6,
        Skill = 7,
        Cartoon = 8,
        Quest = 9,
        Mission = 10,
        UserService = 11,
        Stones = 12,
        DailyGift = 13,
        EventDailyGift = 14,
        FunctionBuff = 15,
        CollectStat = 16,
        Shop = 17,
        Effect = 18,
        Advertise = 19,
        GameContent = 20,
        FormationStat = 21,
        OwnedStat = 22,
        Sound = 23,
        Goods = 24,
        Ranking = 25,
        Wagon = 26,
        DropInfo = 27,
        Craft = 28,
        PvP = 29,
        StageMode = 30,
        Mode = 31,
        RenewMob = 32,
        Convenience = 33,
        Banner = 34,
        Tower = 35,
        VIP = 36,
        TalkBox = 37,
        WorldBoss = 38,
        ItemResource = 39,
    };
};

}  // namespace DB
