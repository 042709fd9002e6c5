/*
 * Builds a mode's preference key, formatting the chosen dungeon's or boss's id into the pattern.
 */
#include "party/ModeKeys.h"

#include "engine/core/Format.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/tower/WorldBossController.h"

std::string keyForMode(ModeType mode, const char* pattern)
{
    // Other modes get the pattern back unformatted, so it serves as their key.
    if (mode != ModeType::DailyDungeon && mode != ModeType::WorldBoss) return pattern;
    const int id = mode == ModeType::DailyDungeon ? ModeDataManager::getInstance()->getSelectedDailyDungeonId()
                                                  : WorldBossController::getInstance()->getCurrentBossId();
    return id == 0 ? "" : engine::format(pattern, id);
}
