#pragma once

#include <cstdint>
#include <string>

/// What a function buff does. Types travel as plain numbers in rows and answers.
struct FunctionBuffType {
    enum : int {
        GameSpeed = 1,
        AutoTap = 2,
        Reward = 3,  ///< shown beside the gold of the wagon and the treasure dungeon
        Wood = 10,

        // These only stand for a rule of the running mode.
        AutoSkill = 21,
        DungeonSpeed = 22,
        ElementBonus = 23,
    };
};

namespace DB::Struct {

/// One level of a function buff, with the player's time on it.
struct FunctionBuffData {
    int Id = 0;
    int FunctionType = 0;
    int FunctionLevel = 0;
    int Sorting = 0;
    float FunctionDetails = 0;  ///< its value: a factor of speed, a share of gold or wood
    std::string FunctionName;
    std::string FunctionIcon;
    std::string DetailsText;

    std::int64_t ExpireTime = 0;  ///< when it ends, the time of all higher levels included; 0 when it never ran
    int RemainTime = 0;           ///< seconds of this level alone
    bool IsActive = false;        ///< the one level of its type that is in force
};

/// An item that grants time on a buff.
struct FunctionData {
    int Id = 0;
    int FunctionType = 0;
    int FunctionLevel = 0;
    int DurationTime = 0;  ///< minutes
};

}  // namespace DB::Struct
