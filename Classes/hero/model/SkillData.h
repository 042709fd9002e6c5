#pragma once

#include <string>

namespace Skill {

/// What triggers a skill.
enum class ActiveType : int { None, Active, Standing, OnHit, OnCritical, WhenHit, Periodic };

/// What it does to its targets. For invulnerability, the rate is in seconds.
enum class EffectType : int { None, Damage, Buff, Heal, Invulnerable, Shield };

}  // namespace Skill

namespace DB::Struct::Skill {

/// How the targets of a skill or an attribute are shown.
struct TypeData {
    int Id = 0;
    int Target = 0;
    int ActiveType = 0;
    int EffectType = 0;
    int BuffEffect = 0;
    std::string Name = {};
    std::string Icon = {};
    std::string DetailsText = {};
    std::string Etc = {};
};

/// What a skill is and does.
struct InfoData {
    int Id = 0;
    int ActiveType = 0;
    int EffectType = 0;
    int Target = 0;
    int Grade = 0;
    std::string SkillName = {};
    std::string Icon = {};
    std::string SkillCutRes = {};
    std::string Skin = {};
    std::string DetailsText = {};
    int AnimNum = 0;
    std::string AnimName = {};
    std::string SpineRes = {};
    std::string AnimTargetBone = {};

    bool isActive() const { return ::Skill::ActiveType(ActiveType) == ::Skill::ActiveType::Active; }
    ::Skill::EffectType getEffect() const { return ::Skill::EffectType(EffectType); }
};

/// The stats that a skill gives to its targets.
struct BuffData {
    int Id = 0;
    int Target = 0;
    int StatGroupGrouping = 0;
    std::string BuffName = {};
    std::string Icon = {};
    std::string DetailsText = {};
    std::string Etc = {};
};

/// The price of one level for skills of a rank.
struct UpgradeData {
    int Id = 0;
    int Rank = 0;
    int BuildUp = 0;  ///< the level that it buys
    int CostItemId = 0;
    int ItemCategory = 0;  ///< hero stones are the hero's own
    int Quantity = 0;
    int ReqGrade = 0;
};

/// A skill or passive of one hero or monster, with the player's level.
struct SetData {
    int Id = 0;
    int SkillId = 0;
    int CharId = 0;
    int BuildUp = 1;
    int Rank = 0;
    int ReqGrade = 0;
    int SlotNum = 0;
    int ActiveDetails = 0;  ///< its chance, in 1/10000
    int CoolTime = 0;       ///< in hundredths of a second
    int BuffId = 0;
    int BuffDuration = 0;  ///< likewise; 0 never ends
    int BuffEffect = 0;
    int BuffBuildUpData = 0;
    double EffectRate = 0;
    std::string DetailsText = {};
    std::string DetailsText_Up = {};
    std::string DetailsText_Up2 = {};
    std::string DetailsText_Up3 = {};
    int BuildMaximum = 0;
    const InfoData* Info = nullptr;            ///< may be null
    const BuffData* Buff = nullptr;            ///< may be null
    const UpgradeData* NextUpgrade = nullptr;  ///< null at the top level

    double getRate(int level) const { return EffectRate * (1 + 0.5 * (level - 1)); }  ///< of its effect
};

}  // namespace DB::Struct::Skill
