#pragma once

#include "foundation/FloatsInteger.h"

#include <string>
#include <vector>

namespace DB::Struct::Hero {

inline constexpr int kTopLevel = 10000;
inline constexpr int kTopGrade = 8;
inline constexpr int kTopCommonGrade = 4;  ///< heroes that start above it are rare: extracting all stones spares theirs
inline constexpr int kRefundRubies = 200;  ///< the price of refunding a hero's levels in gold

/// One row of the hero table.
struct BasicData {
    int Id = 0;
    int Sorting = 0;
    int Hero = 0;
    int BasicGrade = 0;
    int HeroClass = 0;  ///< 1 tanker, 2 melee, 3 ranger
    int ELType = 0;     ///< 1 fire, 2 water, 3 nature
    int AttackType = 0;
    int AttackRange = 0;
    int StatGroupGrouping = 0;
    std::string HeroName = {};
    std::string Icon = {};
    std::string StoneName = {};
    std::string StoneIcon = {};
    std::string HeroImage = {};
    std::string Motion = {};  ///< the skeleton's folder
    std::string SoundRes = {};
    std::string DetailsText = {};
    int OwnedStatId = 0;
    int DefaultSkinItemId = 0;
    int CombatRate = 0;
    int CardShowOffset = 0;
    float CardShowResize = 1;
    std::string TextShow = {};
    std::string TextTalk = {};
    std::string HeroIllustRes = {};
    int StoneQuantity = 0;  ///< stones for a further copy of the hero
};

/// The gold needed to go beyond a level.
struct LevelData {
    int Id = 0;
    int Lv = 0;
    FloatsInteger Cost = {};
    FloatsInteger Cost10 = {};
    FloatsInteger Cost100 = {};
    FloatsInteger RefundGold = {};

    /// Null if that number of levels can't be bought at once.
    const FloatsInteger* getCost(int levels) const
    {
        return levels == 1 ? &Cost : levels == 10 ? &Cost10 : levels == 100 ? &Cost100 : nullptr;
    }
};

/// One part of the price of a grade.
struct UpgradeData {
    int Id = 0;
    int UpgradeType = 0;
    int Grade = 0;  ///< the new grade
    int ReqBuildUp = 0;
    int CostItemId = 0;
    int ItemCategory = 0;  ///< hero stones are the hero's own
    int Quantity = 0;
};

/// The yield of one of a hero's stones.
struct ExtractData {
    int Id = 0;
    int BasicGrade = 0;  ///< the hero's current grade
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

/// A bonus in battle that grows with the hero's level.
struct AttributeData {
    int Id = 0;
    int HeroId = 0;
    int AttributeSlotNum = 0;
    int ReqLevel = 0;
    int Target = 0;
    int StatGroupGrouping = 0;
    std::string AttributeName = {};
    std::string DetailsText = {};
    bool Unlocked = false;  ///< the hero has reached ReqLevel

    /// One at the required level, and one more every hundred levels.
    int getLevel(int heroLevel) const { return heroLevel / 100 + (heroLevel % 100 >= ReqLevel ? 1 : 0); }
};

/// A hero's bonus for the party as a supporter.
struct SupportStatData {
    int Id = 0;
    int HeroId = 0;
    int StatGroupGrouping = 0;
};

/// The player's progress with a hero, owned or not.
struct UserData {
    const Hero::BasicData* BasicData = nullptr;
    const Hero::SupportStatData* SupportStatData = nullptr;  ///< may be null
    int HeroId = 0;
    int Lv = 1;
    int Grade = 0;
    int Quantity = 0;                ///< above 0 if owned
    FloatsInteger BattlePower = {};  ///< written by the hero's stat container

    std::vector<AttributeData*> Attributes = {};  ///< by slot
    int PrevLv = 1;
    int ItemSkinId = 0;
    int ActiveState = 0;    ///< a HeroState
    int StoneQuantity = 0;  ///< from the server's last record of the hero; UserResourceManager has the current count
    int PositionId = 0;     ///< in the stage's party
    int SupportSlot = 0;
    bool IsNew = false;
    bool UpgradeReady = false;  ///< the next grade can be paid for
    int DuplicateCount = 0;     ///< for showing rewards

    bool isOwned() const { return Quantity > 0; }
};

}  // namespace DB::Struct::Hero
