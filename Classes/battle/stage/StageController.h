#pragma once

#include "battle/stage/StageModeData.h"
#include "engine/core/Color.h"
#include "foundation/Singleton.h"
#include "net/ServerAnswer.h"

#include <map>
#include <vector>

/// The player's progress through the endless zones, and the state of the current run. The zone table owns the records.
class StageController : public Singleton<StageController> {
public:
    using Zone = DB::Struct::Renew::StageModeData;

    static constexpr int kBossWave = 100;
    static constexpr int kUsualWaves = 5;
    static constexpr int kMoveStep = 20;  ///< the player may go back in steps of this many zones
    static constexpr int kRelayContent = 140000;
    static constexpr float kRelaySeconds = 10;  ///< of game time: if a boss is defeated sooner, the next one follows at once

    /// The drops that the server has chosen for one wave.
    struct WaveDrops {
        int KeyCount = 0;
        int KCoinCount = 0;
    };

    // The current and the highest zone. Both are null, and their numbers 1, until the player's zones are known.
    Zone* getPlayStageData() const { return playedZone_; }
    void setPlayStageData(Zone* zone) { playedZone_ = zone; }
    Zone* getHighStageData() const { return highestZone_; }
    void setHighStageData(Zone* zone) { highestZone_ = zone; }
    int getPlayZoneNum() const { return playedZone_ ? playedZone_->ZoneNum : 1; }
    int getHighZoneNum() const { return highestZone_ ? highestZone_->ZoneNum : 1; }
    int getPlayLand() const { return (getPlayZoneNum() - 1) % 100 / 10 + 1; }  ///< 1 to 10; ten zones share one
    bool isInHighestZone() const { return getPlayZoneNum() == getHighZoneNum(); }
    int getStageCount() const;  ///< the current zone's number of waves; at least one

    // Any zone.
    Zone* getStageData(int zoneNumber) const;
    std::vector<Zone*> getStageDataList(int zoneNumber) const;  ///< the hundred that includes it, in ascending order
    std::vector<DB::Struct::Renew::ZoneSetData*> getSettingDataList() const;
    int getStageDropCode(int zoneNumber) const;                      ///< 0 if nothing drops
    std::string getBGM(int flag = 0) const;                          ///< for the current zone; empty unless the flag is 0
    engine::Color getRecommandStageTextColor(int zoneNumber) const;  ///< depends on how far it is beyond the player's zone

    // The zones that the player has reached.
    Zone* addUserPlayData(Zone* zone);
    Zone* addUserPlayData(int zoneNumber);  ///< marks it as not yet played
    bool IsPlayList(int zoneNumber) const { return reached_.contains(zoneNumber); }
    int getUserPlayDataCount() const { return listedZones_; }
    void setUserPlayDataCount(int count) { listedZones_ = count; }
    void increaseStage();                                                   ///< the highest zone's boss was defeated: opens the next zone
    std::vector<Zone*> getMoveStageDataList() const;                        ///< zones to which the player may move, highest first
    void moveStage(int zoneNumber, engine::Callback<void(int code)> done);  ///< ends the play, and reloads the stage there

    // The run.
    int getPlayID() const { return playId_; }
    void setPlayID(int id) { playId_ = id; }
    int getWave() const { return wave_; }  ///< from 1, or kBossWave
    void setWave(int wave) { wave_ = wave; }
    void setClearCount();                       ///< after a wave or the boss was defeated
    WaveDrops getWaveData(int wave = 0) const;  ///< 0 is the current one
    void addWaveData(int wave, int keyCount, int kcoinCount) { waveDrops_.try_emplace(wave, WaveDrops{keyCount, kcoinCount}); }
    void clearWaveData() { waveDrops_.clear(); }
    bool isReloadAll() const { return reloadAll_; }  ///< whether the heroes respawn with the next monsters
    void setReloadAll(bool on) { reloadAll_ = on; }

    // The steps of a boss fight: requested, on the way, fighting, and followed at once by the next one.
    bool isAutoMode() const { return autoMode_; }  ///< bosses are challenged automatically
    void setStageAutoMode(bool on, bool send);     ///< sends event::kAutoBossChanged, and notifies the server if `send`
    bool isChallengeBossReady() const { return challengeBossReady_; }
    void setChallengeBossReady(bool on) { challengeBossReady_ = on; }
    bool isChallengeBoss() const { return challengeBoss_; }
    void setChallengeBoss(bool on) { challengeBoss_ = on; }
    void turnToBoss();  ///< sends the party on its way
    bool isStageBoss() const { return stageBoss_; }
    void setStageBoss(bool on) { stageBoss_ = on; }
    bool isRelayBoss() const { return relayBoss_; }
    bool setStageRelayBoss(bool on);                                ///< stays off while that content is locked; returns the new state
    bool updateRelayBoss(bool won, float seconds, int heroDeaths);  ///< a quick win starts the relay, and a hero's death ends it
    bool resetStageBoss();
    void setBossLost() { bossLost_ = true; }
    bool takeBossLost() { return std::exchange(bossLost_, false); }  ///< whether the last boss was too strong; true only once

    // Rewards of cleared zones.
    const std::map<int, Zone*>& getEnabledCollectStageRewardMap() const { return openRewards_; }  ///< unclaimed, by zone number
    void addEnabledCollectStageRewardMap(int zoneNumber);
    void clearEnabledCollectStageRewardMap(int zoneNumber) { openRewards_.erase(zoneNumber); }
    void rewardStageClear(int zoneNumber, int isAdvertise, AnswerCallback done);  ///< the caller shows the reward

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
