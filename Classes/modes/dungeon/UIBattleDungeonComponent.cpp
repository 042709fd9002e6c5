#include "modes/dungeon/UIBattleDungeonComponent.h"

#include "app/PlayerPrefs.h"
#include "app/Texts.h"
#include "battle/Outcome.h"
#include "battle/hud/UIBossComponent.h"
#include "battle/hud/UIFeverComponent.h"
#include "battle/hud/UITalkBoxComponent.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "engine/action/Actions.h"
#include "items/data/RewardList.h"
#include "modes/dungeon/ModeDataManager.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Request.h"
#include "ui/ScreenComponents.h"
#include "ui/SimpleNotification.h"

using namespace engine;

namespace {

const ComponentClass<UIBattleDungeonComponent> componentClass("UIBattleDungeonComponent");

UITalkBoxComponent* talkBox() { return findOnField<UITalkBoxComponent>("UITalkBoxComponent"); }

}  // namespace

void UIBattleDungeonComponent::onAdd()
{
    UIBattleComponent::onAdd();
    createUI();
    complete();
}

void UIBattleDungeonComponent::initUI()
{
    resultHandled_ = false;
    reloadObject(Side::Both);
    if (bossUI_) bossUI_->showBossUI();
    if (auto* fever = findOnField<UIFeverComponent>("UIFeverComponent"))
        fever->setFeverData(ModeDataManager::getInstance()->getSelectedBoss(modeType_));
    if (talkBox()) talkBox()->start();
}

void UIBattleDungeonComponent::result(bool win, float delay)
{
    if (std::exchange(resultHandled_, true)) return;
    idleObject(Side::Both);
    lastBlow_.take();
    const auto end = [this, win] {
        stopFight();
        endPlay(win);
    };
    getOwner()->runAction(sequence({wait(delay), call(ifAlive(this, end))}));
}

void UIBattleDungeonComponent::endPlay(bool win)
{
    const float seconds = std::max(PlayerPrefs::getInstance()->getForKey(PlayCounters::kPlayTime, 60.f), 1.f);
    const auto ended = whenEnded(
        [this, win, seconds](const ServerAnswer& answer) { win ? createResultPopup(seconds, 0, answer.rewards) : tellOfDefeat(); });
    if (modeType_ == ModeType::DailyDungeon)
        PlayMode::endPlayDaily(win, seconds, ended);
    else
        PlayMode::endPlayDungeon(modeType_, win, seconds, ended);
}

void UIBattleDungeonComponent::tellOfDefeat()
{
    constexpr float kReadingTime = 1.6f;
    SimpleNotification::showNoti(modeType_ == ModeType::DailyDungeon ? text("ui_dungeon_lost_ticket") : text("ui_dungeon_lost_keys"),
                                 {.sound = kDefeat});
    getOwner()->runAction(sequence({wait(kReadingTime), call([] { backToStage(); })}));
}

void UIBattleDungeonComponent::exit(bool)
{
    if (std::exchange(resultHandled_, true)) return;
    stopFight();
    exitPlay();
}

void UIBattleDungeonComponent::exitPlay()
{
    PlayMode::exitPlayDungeon(modeType_, whenEnded([](int) { backToStage(); }));
}

AnswerCallback UIBattleDungeonComponent::whenEnded(AnswerCallback done)
{
    return ui::orElse(ui::waitFor(this, std::move(done)), ifAlive(this, [this] {
                          if (getOwner() && getOwner()->isOnScene()) backToStage();
                      }));
}

void UIBattleDungeonComponent::backToStage() { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); }

void UIBattleDungeonComponent::stopFight()
{
    if (talkBox()) talkBox()->stop();
    stop();
    lastBlow_.release();
}
