#pragma once

#include <cstdint>
#include <string>

/// What a function buff does. Rows and answers hold the type as a number.
struct FunctionBuffType {
    enum : int {
        GameSpeed = 1,
        AutoTap = 2,
        Reward = 3,  ///< shown with the gold of the wagon and the treasure dungeon
        Wood = 10,

        // These only show a rule of the running mode.
        AutoSkill = 21,
        DungeonSpeed = 22,
        ElementBonus = 23,
    };
};

namespace DB::Struct {

/// One level of a function buff, and how long the player has it.
struct FunctionBuffData {
    int Id = 0;
    int FunctionType = 0;
    int FunctionLevel = 0;
    int Sorting = 0;
    float FunctionDetails = 0;  ///< its value, such as a speed factor or a share of extra gold or wood
    std::string FunctionName;
    std::string FunctionIcon;
    std::string DetailsText;

    std::int64_t ExpireTime = 0;  ///< when it ends, after all higher levels; 0 if it never ran
    int RemainTime = 0;           ///< seconds left of this level alone
    bool IsActive = false;        ///< the one level of its type that is in force
};

/// An item that adds time to a buff.
struct FunctionData {
    int Id = 0;
    int FunctionType = 0;
    int FunctionLevel = 0;
    int DurationTime = 0;  ///< minutes
};

}  // namespace DB::Struct
