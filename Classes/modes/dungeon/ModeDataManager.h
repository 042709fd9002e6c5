#pragma once

#include "foundation/Singleton.h"
#include "modes/ModeType.h"
#include "modes/dungeon/ModeData.h"

#include <map>
#include <vector>

/// The dungeons' levels, which belong to their table and last until a restart, and which of them the player has chosen.
class ModeDataManager : public Singleton<ModeDataManager> {
public:
    using Fight = DB::Struct::Renew::DungeonFightData;
    using Boss = DB::Struct::Renew::BossModeData;
    using Daily = DB::Struct::Renew::DailyModeData;
    using Treasure = DB::Struct::Renew::TreasureModeData;

    enum class LogStep { Opened = 0, Begun = 2 };

    // All lists rise. In those of groups and dungeons, one level stands for each. A single level may be null.
    static std::vector<Boss*> getBossDungeonGroupList(int dungeonType);
    static std::vector<Boss*> getBossDungeonDataList(int dungeonType, int group);
    static Boss* getBossDungeonData(int dungeonType, int group, int rank);
    static std::vector<Daily*> getDailyDataListByELType();
    static std::vector<Daily*> getDailyDungeonList(int dungeonId);
    static Daily* getDailyDungeonData(int dungeonId, int rank);
    static std::vector<Treasure*> getTreasureDungeonGroupList();
    static std::vector<Treasure*> getTreasureDungeonList(int dungeonId);
    static Treasure* getTreasureDungeonData(int dungeonId, int difficulty);

    // What is being entered or played; null for nothing.
    const Fight* getSelectedFight(ModeType mode) const;
    void setSelectedFight(ModeType mode, const Fight* level) { fights_[mode] = level; }  ///< a level of that mode
    const Boss* getSelectedBoss(ModeType mode) const;                                    ///< of the boss or the relic dungeon
    const Daily* getSelectedDaily() const;
    int getSelectedDailyDungeonId() const;  ///< 0 without a level
    const Treasure* getSelectedTreasure() const { return treasure_; }
    void setSelectedTreasure(const Treasure* level) { treasure_ = level; }
    const Treasure* getSelectedTreasureDungeon() const { return treasureDungeon_; }  ///< before the pick, the first of the deal
    void setSelectedTreasureDungeon(const Treasure* level) { treasureDungeon_ = level; }
    void clearSelection();

    // A treasure run.
    static int getTreasureDungeonMobCnt(const Treasure* level);  ///< 0 when a target is worth nothing
    static FloatsInteger getTreasureDungeonPerDropQnty(const Treasure* level);
    static FloatsInteger getTreasureDungeonPerfectReward(const Treasure* level);  ///< what an instant clear pays
    void saveTreasureDungeonReward(const FloatsInteger& reward) const;  ///< for the run's end; apart from what the stage has counted
    static void resetTreasureData();                                    ///< after a run: the next one needs a new deal

    // Combos. In the second half of the key game's a hit counts so many times; in the coin game's it counts its level.
    static constexpr int kPowerFactor = 5;
    static constexpr std::int64_t lastComboOf(std::int64_t level) { return level * (level + 3); }

    static void sendDungeonEventLog(ModeType mode, LogStep step);
    static void createErrorPopup();  ///< the stage's: the game can't go on

    void dailyReset() { *this = {}; }

private:
    std::map<ModeType, const Fight*> fights_;
    const Treasure* treasure_ = nullptr;
    const Treasure* treasureDungeon_ = nullptr;
};
