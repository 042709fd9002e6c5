#pragma once

#include "foundation/Singleton.h"
#include "modes/ModeType.h"
#include "modes/dungeon/ModeData.h"

#include <map>
#include <vector>

/// The dungeons' levels, which their table owns until a restart, and the player's choices among them.
class ModeDataManager : public Singleton<ModeDataManager> {
public:
    using Fight = DB::Struct::Renew::DungeonFightData;
    using Boss = DB::Struct::Renew::BossModeData;
    using Daily = DB::Struct::Renew::DailyModeData;
    using Treasure = DB::Struct::Renew::TreasureModeData;

    enum class LogStep { Opened = 0, Begun = 2 };

    // All lists are in ascending order. Those of groups and dungeons have one level for each. A single level may be null.
    static std::vector<Boss*> getBossDungeonGroupList(int dungeonType);
    static std::vector<Boss*> getBossDungeonDataList(int dungeonType, int group);
    static Boss* getBossDungeonData(int dungeonType, int group, int rank);
    static std::vector<Daily*> getDailyDataListByELType();
    static std::vector<Daily*> getDailyDungeonList(int dungeonId);
    static Daily* getDailyDungeonData(int dungeonId, int rank);
    static std::vector<Treasure*> getTreasureDungeonGroupList();
    static std::vector<Treasure*> getTreasureDungeonList(int dungeonId);
    static Treasure* getTreasureDungeonData(int dungeonId, int difficulty);

    // The level being entered or played; null if there is none.
    const Fight* getSelectedFight(ModeType mode) const;
    void setSelectedFight(ModeType mode, const Fight* level) { fights_[mode] = level; }  ///< must be a level of that mode
    const Boss* getSelectedBoss(ModeType mode) const;                                    ///< for the boss or the relic dungeon
    const Daily* getSelectedDaily() const;
    int getSelectedDailyDungeonId() const;  ///< 0 without a level
    const Treasure* getSelectedTreasure() const { return treasure_; }
    void setSelectedTreasure(const Treasure* level) { treasure_ = level; }
    const Treasure* getSelectedTreasureDungeon() const { return treasureDungeon_; }  ///< before the pick, the first card dealt
    void setSelectedTreasureDungeon(const Treasure* level) { treasureDungeon_ = level; }
    void clearSelection();

    // A treasure run.
    static int getTreasureDungeonMobCnt(const Treasure* level);  ///< 0 if a target is worth nothing
    static FloatsInteger getTreasureDungeonPerDropQnty(const Treasure* level);
    static FloatsInteger getTreasureDungeonPerfectReward(const Treasure* level);  ///< the reward for an instant clear
    void saveTreasureDungeonReward(const FloatsInteger& reward) const;  ///< for the end of the run; kept apart from the stage's counts
    static void resetTreasureData();                                    ///< after a run, because the next one needs new cards

    // Combos. A hit in the second half of the key game counts kPowerFactor times, a hit in the coin game as much as the combo's level.
    static constexpr int kPowerFactor = 5;
    static constexpr std::int64_t lastComboOf(std::int64_t level) { return level * (level + 3); }

    static void sendDungeonEventLog(ModeType mode, LogStep step);
    static void createErrorPopup();  ///< shows the stage's error, after which the game can't go on

    void dailyReset() { *this = {}; }

private:
    std::map<ModeType, const Fight*> fights_;
    const Treasure* treasure_ = nullptr;
    const Treasure* treasureDungeon_ = nullptr;
};
