/*
 * Keeps track of the zone being played and the highest one reached, and of the flags that steer a
 * boss fight. The zones are pointers to records owned by StageModeDB, which calls reset() before
 * it drops them. A won boss leads through increaseStage() to the next record, while moveStage()
 * goes to a chosen zone by reloading the scene.
 */
#include "battle/stage/StageController.h"

#include "app/EventLogManager.h"
#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "app/Reset.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageModeDB.h"
#include "data/DataHelper.h"
#include "engine/scene/Events.h"
#include "menu/UIMenuStateController.h"
#include "modes/dungeon/ModeDataManager.h"
#include "net/V2SM.h"
#include "purchase/InAppReview.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/buffs/FunctionBuffController.h"

using namespace engine;
using GameServer::V2Type;
using Zone = StageController::Zone;

namespace {

// Unlike reset(), dailyReset() assigns a fresh object, so auto mode, play id and wave are lost
// too.
const ResetAtRestart resetAtRestart(Reset::Managers, [] { StageController::getInstance()->dailyReset(); });

constexpr int kMoveReach = 100;  // zones

DB::StageModeDB& zones() { return DB::table<DB::StageModeDB>(); }

void logZoneEntry(int zoneNumber)
{
    constexpr auto kLog = EventLogManager::LogType::Attribution;
    EventLogManager::getInstance()->send(kLog, "act_stage_enter", std::string_view());
    if (zoneNumber % 50 == 0 && zoneNumber <= 500)
        EventLogManager::getInstance()->send(kLog, format("act_market_stage_%d", zoneNumber), std::string_view());
}

}  // namespace

void StageController::reset()
{
    playedZone_ = highestZone_ = nullptr;
    resetStageBoss();
    waveDrops_.clear();
    reached_.clear();
    openRewards_.clear();
}

// --- Zones

int StageController::getStageCount() const { return playedZone_ && playedZone_->StageCount > 0 ? playedZone_->StageCount : kUsualWaves; }

Zone* StageController::getStageData(int zoneNumber) const { return zones().getStageData(zoneNumber); }

std::vector<Zone*> StageController::getStageDataList(int zoneNumber) const { return zones().getStageDataList(zoneNumber); }

std::vector<DB::Struct::Renew::ZoneSetData*> StageController::getSettingDataList() const { return zones().getZoneSettingDataList(); }

int StageController::getStageDropCode(int zoneNumber) const
{
    // Looked up by the full zone number, without folding it into the thousand rows: 1001 needs an
    // entry of its own.
    const auto* drops = zones().getStageDropData(zoneNumber);
    return drops ? drops->DropCode : 0;
}

std::string StageController::getBGM(int flag) const
{
    return flag == 0 && playedZone_ && playedZone_->setting ? playedZone_->setting->BGM : std::string();
}

Color StageController::getRecommandStageTextColor(int zoneNumber) const
{
    // With 100 as the highest zone, 171 and up gets the first color, 131 to 170 the second, 96 to
    // 130 the last one, and 95 and below is white.
    const int ahead = zoneNumber - getHighZoneNum();
    if (ahead > 70) return {180, 70, 250};
    if (ahead > 30) return {255, 190, 0};
    return ahead < -4 ? Color::white : Color{250, 250, 10};
}

Zone* StageController::addUserPlayData(Zone* zone)
{
    if (!zone) return nullptr;
    if (!highestZone_ || zone->ZoneNum > highestZone_->ZoneNum) highestZone_ = zone;
    return reached_.try_emplace(zone->ZoneNum, zone).first->second;
}

Zone* StageController::addUserPlayData(int zoneNumber) { return addUserPlayData(zones().setStageData(zoneNumber)); }

void StageController::increaseStage()
{
    if (!playedZone_ || !highestZone_ || !isInHighestZone()) return;
    playedZone_->ClearZone = 1;
    // setStageData() gives the next record its number and clears its progress; addUserPlayData()
    // then makes it the highest zone. If no row is found, highestZone_ stays, and the same zone is
    // played again.
    addUserPlayData(playedZone_->ZoneNum + 1);
    playedZone_ = highestZone_;

    const int zoneNumber = getHighZoneNum();
    if (zoneNumber == 49 || zoneNumber == 99) InAppReview::m_isShowReviewUI = true;
    clearWaveData();
    setWave(1);
    logZoneEntry(zoneNumber);
    Events::send(event::kZoneChanged);
}

std::vector<Zone*> StageController::getMoveStageDataList() const
{
    const int highest = getHighZoneNum();
    if (highest <= kMoveStep) return {};

    std::vector<Zone*> offered;
    // At most five zones: for 130 these are 130, 110, 90, 70 and 50. For 30 only 30 and 10 can be
    // found, as the numbers below are not in the map.
    for (int number = highest; number > highest - kMoveReach; number -= kMoveStep) {
        if (const auto zone = reached_.find(number); zone != reached_.end()) offered.push_back(zone->second);
    }
    return offered;
}

void StageController::moveStage(int zoneNumber, Callback<void(int)> done)
{
    const auto arrive = [this, zoneNumber, done](int) {
        Zone* known = getStageData(zoneNumber);
        // The record may represent another number by now, such as 1001 in place of 1. Then
        // setStageData() converts it back with its progress cleared; otherwise the progress is
        // kept. This precedes changeScene(), so the rebuilt screen finds the new zone.
        playedZone_ = known && known->ZoneNum == zoneNumber ? addUserPlayData(known) : addUserPlayData(zoneNumber);
        KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage);
        done(0);
    };
    // The server must allow the move first. Any code but 0 goes straight to the caller, and the
    // played zone stays.
    V2SM::getInstance()->send(V2Type::CheckMoveZone, {{"ZoneNumber", zoneNumber}},
                              [arrive, done](int code) { code == 0 ? PlayMode::endPlayStage(ui::always(arrive)) : done(code); });
}

// --- The run

void StageController::setClearCount()
{
    auto* prefs = PlayerPrefs::getInstance();
    prefs->setForKey(PlayCounters::kStageCount, stageBoss_ ? 1 : prefs->getForKey(PlayCounters::kStageCount, 0) + 1);
}

StageController::WaveDrops StageController::getWaveData(int wave) const
{
    const auto drops = waveDrops_.find(wave == 0 ? wave_ : wave);
    return drops == waveDrops_.end() ? WaveDrops() : drops->second;
}

void StageController::setStageAutoMode(bool on, bool send)
{
    autoMode_ = on;
    Events::send(event::kAutoBossChanged);
    // One request at a time. If the player turns it on and then off before the answer, the second
    // call stops here; the answer then finds autoMode_ different from the `on` it had sent, and
    // sends again.
    if (!send || std::exchange(autoModeSending_, true)) return;

    const auto letGo = [this] { autoModeSending_ = false; };
    const auto answered = [=, this](int) {
        letGo();
        if (autoMode_ != on) setStageAutoMode(autoMode_, true);  // it has changed in the meantime
    };
    V2SM::getInstance()->send(V2Type::SetAutoStage, {{"Auto", int(on)}}, ui::orElse(answered, letGo));
}

void StageController::turnToBoss()
{
    challengeBossReady_ = false;
    challengeBoss_ = reloadAll_ = true;
}

bool StageController::setStageRelayBoss(bool on)
{
    return relayBoss_ = on && UIMenuStateController::getInstance()->isMenuState(kRelayContent);
}

bool StageController::updateRelayBoss(bool won, float seconds, int heroDeaths)
{
    // Real time is converted to game time: 5 seconds at double speed are 10 and still count as
    // quick, 6 are 12 and do not. Once the relay runs, the time no longer matters, only that no
    // hero died.
    const bool wasQuick = seconds * FunctionBuffController::getInstance()->getGameSpeed() <= kRelaySeconds;
    return setStageRelayBoss(won && (relayBoss_ ? heroDeaths <= 0 : wasQuick));
}

bool StageController::resetStageBoss()
{
    // bossLost_ is left alone, so takeBossLost() can still report the defeat afterwards.
    challengeBossReady_ = challengeBoss_ = stageBoss_ = relayBoss_ = false;
    reloadAll_ = true;
    return true;
}

// --- Rewards and failures

void StageController::addEnabledCollectStageRewardMap(int zoneNumber)
{
    if (Zone* zone = getStageData(zoneNumber)) openRewards_.try_emplace(zoneNumber, zone);
}

void StageController::rewardStageClear(int zoneNumber, int isAdvertise, AnswerCallback done)
{
    // This leaves the zone in openRewards_; clearEnabledCollectStageRewardMap() takes it out.
    V2SM::getInstance()->send(V2Type::GetRewardZoneClear, {{"ZoneId", zoneNumber}, {"IsAdvertise", isAdvertise}}, std::move(done));
}

void StageController::showErrorPopup()
{
    auto* notice = PopupCreator::createBasicNoticePopup(1, "", text("ui_0107_10"));
    if (!notice) return;
    notice->enabledBackgroundEvent(false);
    notice->onButton(ButtonPoint::Middle, KorvoSceneController::closeApp);
    // Otherwise, closing it with the back key would leave the stage standing still forever.
    notice->onExitEvent([notice] {
        if (notice->isClosing()) KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Restart);
    });
}
