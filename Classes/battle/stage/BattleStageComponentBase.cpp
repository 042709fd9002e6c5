#include "battle/stage/BattleStageComponentBase.h"

#include "app/TimeEventComponent.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "ui/Request.h"
#include "ui/ScreenComponents.h"
#include "wagon/WoodController.h"

using namespace engine;

namespace {

constexpr int kZoneNotReached = 1001;
constexpr int kNoLatestZone = 2;

TimeEventComponent* playTimer() { return onScene<TimeEventComponent>("TimeEventComponent"); }

}  // namespace

/// An answer counts only while the component is on its screen. If there will never be one, the stage says so instead of standing
/// still. It waits a moment first, because a lost session is such a case too, but leaves the screen by itself.
Callback<void(int)> BattleStageComponentBase::whenAnswered(Callback<void(int)> answered)
{
    const auto heard = [this, answered](int code) {
        if (getOwner()) answered(code);
    };
    const auto neverHeard = [this] {
        if (getOwner()) getOwner()->runAction(sequence({wait(1), call(ifAlive(this, [this] { fail(); }))}));
    };
    return ui::orElse(Callback<void(int)>(ifAlive(this, heard)), ifAlive(this, neverHeard));
}

void BattleStageComponentBase::syncResources(Done done)
{
    SyncResController::getInstance()->syncAll([answered = whenAnswered([done](int) { done(); })] { answered(0); });
}

void BattleStageComponentBase::beginPlay(int firstWave, Done begun, bool mayRetry)
{
    const auto retry = [=, this](int code) { code == kNoLatestZone ? fail() : beginPlay(firstWave, begun, false); };
    const auto answered = [=, this](int code) {
        if (code == kZoneNotReached && mayRetry) {
            V2SM::getInstance()->replaceNotification(code, "");  // the player continues in the latest zone
            V2SM::getInstance()->send(GameServer::V2Type::UserLatestZone, whenAnswered(retry));
            return;
        }
        if (checkPlayError(code)) return;
        WoodController::getInstance()->start();
        playTimer()->resetPlayTime();
        playTimer()->startPlayTime();
        begun();
    };

    const auto* stage = StageController::getInstance();
    PlayMode::beginPlay({{"PlayType", int(PlayType::Stage)},
                         {"Zone", stage->getPlayZoneNum()},
                         {"BeginValue", firstWave},
                         {"EndValue", stage->getStageCount()}},
                        whenAnswered(answered));
}

Callback<void(int)> BattleStageComponentBase::stopPlay(Done ended)
{
    playTimer()->stopPlayTime();
    playTimer()->savePlayTime();
    return whenAnswered([this, ended](int code) {
        if (checkPlayError(code)) return;
        WoodController::getInstance()->stop();
        ended();
    });
}

bool BattleStageComponentBase::checkPlayError(int code)
{
    if (code == 0) return false;
    fail();
    return true;
}

void BattleStageComponentBase::fail()
{
    StageController::getInstance()->showErrorPopup();
    Events::send(kFailed);
}
