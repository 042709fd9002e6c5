#include "battle/stage/BattleStageBossComponent.h"

#include "app/AudioManager.h"
#include "app/TimeEventComponent.h"
#include "app/power_save/UIEcoModeComponent.h"
#include "battle/hud/stage/PopupStageResult.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "battle/stage/UIBackgroundComponent.h"
#include "engine/action/Actions.h"
#include "events/rewards/OffRewardManager.h"
#include "menu/BackButtonController.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<BattleStageBossComponent> componentClass("BattleStageBossComponent");

constexpr ui::Sound kBossAppears{2301};
constexpr std::string_view kBossTune = "BGM.Scene.LandBoss01";

}  // namespace

void BattleStageBossComponent::checkEnterBoss(Done free)
{
    if (!UIController::getInstance()->isOpenPopup()) return free();
    popupWatch_.start(getOwner(), 1, [this, free](float) {
        if (UIController::getInstance()->isOpenPopup()) return;
        popupWatch_.stop();
        free();
    });
}

void BattleStageBossComponent::initPlay(Done begun)
{
    const auto setUpBoss = [begun] {
        auto* landscape = findOnField<UIBackgroundComponent>("UIBackgroundComponent");
        if (landscape) landscape->loadBackground();
        if (!StageController::getInstance()->isStageBoss())
            AudioManager::getInstance()->playBGM(std::string(kBossTune), true);  // otherwise it is already playing
        if (auto* powerSave = findOnMenu<UIEcoModeComponent>("UIEcoModeComponent")) powerSave->setStageBoss();
        ui::play(kBossAppears);
        StageController::getInstance()->setWave(StageController::kBossWave);
        StageController::getInstance()->setStageBoss(true);
        UIController::getInstance()->changeMenuUI(UIController::StageBossMode);
        begun();
    };
    syncResources([this, setUpBoss] { beginPlay(StageController::kBossWave, setUpBoss); });
}

void BattleStageBossComponent::endPlay(bool clear, Done ended)
{
    const auto answered = stopPlay([this, clear, ended] {
        if (!clear) return ended();
        isBeaten_ = true;
        showStageBossRewardPopup([this, ended] {
            openNextZone();
            ended();
        });
    });
    const int waves = StageController::getInstance()->getStageCount();
    PlayMode::endPlay({{"PlayType", int(PlayType::Stage)}, {"PlayValue", waves}, {"Clear", int(clear)}}, answered);
}

/// The server has already opened the next zone, so the game does too, even if the screen is destroyed before the result is closed.
void BattleStageBossComponent::onRemove()
{
    openNextZone();
    BattleStageComponentBase::onRemove();
}

void BattleStageBossComponent::openNextZone()
{
    if (std::exchange(isBeaten_, false)) StageController::getInstance()->increaseStage();
}

void BattleStageBossComponent::showStageBossRewardPopup(Done closed)
{
    BackButtonController::withdrawExitQuestion();
    auto* popup = dynamic_cast<PopupStageResult*>(PopupCreator::createPopup("PopupStageResult", {}, UIOrder::Result));
    if (!popup || !popup->isOnScene()) return closed();

    const bool isBrief = ++bossClearCount_ > 1 && StageController::getInstance()->isRelayBoss();
    popup->setFxTime(isBrief ? 0.5f : 1);
    popup->playAction();
    // It also exits with the whole screen. Then there is no next frame here, and nothing continues.
    popup->onExitEvent(ifAlive(this, [this, closed] {
        if (getOwner()) getOwner()->runAction(call(closed));
    }));
}

bool BattleStageBossComponent::checkRelayBoss(int heroDeaths)
{
    const float seconds = onScene<TimeEventComponent>("TimeEventComponent")->getPlayTime();
    const bool isBackFromAway = OffRewardManager::isWaitingForItsTurn();  // until the relay ends, which can take long
    return StageController::getInstance()->updateRelayBoss(!isBackFromAway, seconds, heroDeaths);
}
