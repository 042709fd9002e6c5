#pragma once

#include "battle/stage/StageModeData.h"
#include "engine/core/Color.h"
#include "foundation/Singleton.h"
#include "net/ServerAnswer.h"

#include <map>
#include <vector>

/// Where the player stands in the endless row of zones, and what the run there is doing. The records belong to the zone table.
class StageController : public Singleton<StageController> {
public:
    using Zone = DB::Struct::Renew::StageModeData;

    static constexpr int kBossWave = 100;
    static constexpr int kUsualWaves = 5;
    static constexpr int kMoveStep = 20;  ///< the player may go back by so many zones at a time
    static constexpr int kRelayContent = 140000;
    static constexpr float kRelaySeconds = 10;  ///< of game time: a boss that falls sooner is followed by the next at once

    /// What the server has put among the monsters of one wave.
    struct WaveDrops {
        int KeyCount = 0;
        int KCoinCount = 0;
    };

    // The played and the highest zone. Both are null until the player's zones are known; their numbers are then 1.
    Zone* getPlayStageData() const { return playedZone_; }
    void setPlayStageData(Zone* zone) { playedZone_ = zone; }
    Zone* getHighStageData() const { return highestZone_; }
    void setHighStageData(Zone* zone) { highestZone_ = zone; }
    int getPlayZoneNum() const { return playedZone_ ? playedZone_->ZoneNum : 1; }
    int getHighZoneNum() const { return highestZone_ ? highestZone_->ZoneNum : 1; }
    int getPlayLand() const { return (getPlayZoneNum() - 1) % 100 / 10 + 1; }  ///< 1 to 10; ten zones share one
    bool isInHighestZone() const { return getPlayZoneNum() == getHighZoneNum(); }
    int getStageCount() const;  ///< the played zone's waves; at least one

    // Any zone.
    Zone* getStageData(int zoneNumber) const;
    std::vector<Zone*> getStageDataList(int zoneNumber) const;  ///< its hundred, rising
    std::vector<DB::Struct::Renew::ZoneSetData*> getSettingDataList() const;
    int getStageDropCode(int zoneNumber) const;                      ///< 0: nothing drops
    std::string getBGM(int flag = 0) const;                          ///< of the played zone; none unless the flag is 0
    engine::Color getRecommandStageTextColor(int zoneNumber) const;  ///< by how far it lies beyond the player

    // The zones that the player has reached.
    Zone* addUserPlayData(Zone* zone);
    Zone* addUserPlayData(int zoneNumber);  ///< as not yet played
    bool IsPlayList(int zoneNumber) const { return reached_.contains(zoneNumber); }
    int getUserPlayDataCount() const { return listedZones_; }
    void setUserPlayDataCount(int count) { listedZones_ = count; }
    void increaseStage();                                                   ///< the highest zone's boss has fallen: on to the next
    std::vector<Zone*> getMoveStageDataList() const;                        ///< where the player may move, the highest first
    void moveStage(int zoneNumber, engine::Callback<void(int code)> done);  ///< ends the play, and builds the stage anew there

    // The run.
    int getPlayID() const { return playId_; }
    void setPlayID(int id) { playId_ = id; }
    int getWave() const { return wave_; }  ///< from 1, or kBossWave
    void setWave(int wave) { wave_ = wave; }
    void setClearCount();                       ///< a wave or the boss is beaten
    WaveDrops getWaveData(int wave = 0) const;  ///< 0 is the present one
    void addWaveData(int wave, int keyCount, int kcoinCount) { waveDrops_.try_emplace(wave, WaveDrops{keyCount, kcoinCount}); }
    void clearWaveData() { waveDrops_.clear(); }
    bool isReloadAll() const { return reloadAll_; }  ///< the heroes come anew with the next monsters
    void setReloadAll(bool on) { reloadAll_ = on; }

    // The way to the boss: asked for, on its way, fought, and followed at once by the next one.
    bool isAutoMode() const { return autoMode_; }  ///< bosses are challenged without asking
    void setStageAutoMode(bool on, bool send);     ///< tells event::kAutoBossChanged, and perhaps the server
    bool isChallengeBossReady() const { return challengeBossReady_; }
    void setChallengeBossReady(bool on) { challengeBossReady_ = on; }
    bool isChallengeBoss() const { return challengeBoss_; }
    void setChallengeBoss(bool on) { challengeBoss_ = on; }
    void turnToBoss();  ///< the party is on its way
    bool isStageBoss() const { return stageBoss_; }
    void setStageBoss(bool on) { stageBoss_ = on; }
    bool isRelayBoss() const { return relayBoss_; }
    bool setStageRelayBoss(bool on);                                ///< stays off while that content is locked; gives what it is now
    bool updateRelayBoss(bool won, float seconds, int heroDeaths);  ///< a quick win begins the relay, and a hero's death ends it
    bool resetStageBoss();
    void setBossLost() { bossLost_ = true; }
    bool takeBossLost() { return std::exchange(bossLost_, false); }  ///< whether the last one was too strong: told once

    // Rewards of beaten zones.
    const std::map<int, Zone*>& getEnabledCollectStageRewardMap() const { return openRewards_; }  ///< unclaimed, by zone number
    void addEnabledCollectStageRewardMap(int zoneNumber);
    void clearEnabledCollectStageRewardMap(int zoneNumber) { openRewards_.erase(zoneNumber); }
    void rewardStageClear(int zoneNumber, int isAdvertise, AnswerCallback done);  ///< the asker shows the reward

    void showErrorPopup();  ///< the stage can't go on: its button closes the game, the back key restarts it

    void reset();
    void dailyReset() { *this = {}; }

private:
    Zone* playedZone_ = nullptr;
    Zone* highestZone_ = nullptr;
    std::map<int, Zone*> reached_;
    std::map<int, Zone*> openRewards_;
    int listedZones_ = 0;

    int playId_ = 0;
    int wave_ = 0;
    std::map<int, WaveDrops> waveDrops_;
    bool reloadAll_ = true;

    bool autoMode_ = false;
    bool autoModeSending_ = false;
    bool challengeBossReady_ = false;
    bool challengeBoss_ = false;
    bool stageBoss_ = false;
    bool relayBoss_ = false;
    bool bossLost_ = false;
};
