#pragma once

namespace DB::Struct::Skill {

/// What a skill is and does.
struct InfoData {
    int Id = 0;
    int ActiveType = 0;  ///< 1 is an active skill
    int EffectType = 0;
};

/// The stats that a skill gives its targets.
struct BuffData {
    int Id = 0;
    int StatGroupGrouping = 0;
};

/// One skill or passive of one hero, with the player's level of it.
struct SetData {
    int Id = 0;
    int CharId = 0;
    int BuildUp = 1;
    int BuffId = 0;
    int BuffDuration = 0;  ///< in hundredths of a second; 0 lasts
    double EffectRate = 0;
    const InfoData* Info = nullptr;  ///< may be null
    const BuffData* Buff = nullptr;  ///< may be null
};

}  // namespace DB::Struct::Skill
