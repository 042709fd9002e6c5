/*
 * Drives a dungeon fight from its first moment to the report to the server and the way out.
 * start() and stop() run the play timer, the boss panel and the base fight together. The fight
 * ends through result() or exit(), and resultHandled_ lets only the first of them through. Both
 * call stopFight() and then an overridable step, endPlay() or exitPlay(), which sends the end of
 * the play and waits for the answer through whenEnded(). A win leads to the result popup, a defeat
 * or an exit back to the stage.
 */
#include "modes/dungeon/UIBattleDungeonComponent.h"

#include "app/Texts.h"
#include "app/TimeEventComponent.h"
#include "battle/Outcome.h"
#include "battle/hud/UIBossComponent.h"
#include "battle/hud/UIFeverComponent.h"
#include "battle/hud/UITalkBoxComponent.h"
#include "battle/hud/UIWispComponent.h"
#include "engine/action/Actions.h"
#include "menu/BackButtonController.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/FightResult.h"
#include "modes/dungeon/ModeDataManager.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<UIBattleDungeonComponent> componentClass("UIBattleDungeonComponent");

TimeEventComponent* playTimer() { return onScene<TimeEventComponent>("TimeEventComponent"); }

UITalkBoxComponent* talkBox() { return findOnField<UITalkBoxComponent>("UITalkBoxComponent"); }

}  // namespace

void UIBattleDungeonComponent::onAdd()
{
    UIBattleComponent::onAdd();
    createUI();
    complete();
}

void UIBattleDungeonComponent::createUI()
{
    panel_ = FindComponent::find<UIBossComponent>(UIController::getInstance()->getMenuUI(), "UIBossComponent");
}

void UIBattleDungeonComponent::initUI()
{
    // Opens the gate for result() and exit() again; without this, a second fight on the same
    // component could not end.
    resultHandled_ = false;
    reloadObject(Side::Both);
    if (panel_) panel_->showBossUI();
    if (auto* fever = findOnField<UIFeverComponent>("UIFeverComponent"))
        fever->setFeverData(ModeDataManager::getInstance()->getSelectedBoss(modeType_));
    if (talkBox()) talkBox()->start();
    if (!findOnField<UIWispComponent>("UIWispComponent")) explainTaps();
}

/// Elsewhere the wisp attacks with every tap. The first tap here explains why it doesn't.
void UIBattleDungeonComponent::explainTaps()
{
    auto* root = UIController::getInstance();
    auto* field = Layout::create(root->getGameUISize());
    root->addGameUI(field, 1);
    const auto explain = [field] {
        SimpleNotification::showNoti(text("ui_dungeon_no_wisp"));
        field->remove();
    };
    ui::onTap(field, explain, {.sound = ui::Sound::None});
    // The layer covers the whole game area, so it must let touches through: the first tap shows
    // the notice and still reaches what lies below.
    field->setSwallowTouches(false);
}

void UIBattleDungeonComponent::start()
{
    playTimer()->resetPlayTime();
    playTimer()->startPlayTime();
    if (panel_) panel_->start();
    UIBattleComponent::start();
}

void UIBattleDungeonComponent::stop()
{
    UIBattleComponent::stop();
    playTimer()->stopPlayTime();
    playTimer()->savePlayTime();
    if (panel_) panel_->stop();
    idleObject(Side::Both);
}

void UIBattleDungeonComponent::result(bool win, float delay)
{
    // The first outcome counts. A later result(), or an exit() during the delay, finds the flag
    // set and does nothing.
    if (std::exchange(resultHandled_, true)) return;
    idleObject(Side::Both);
    // Held until stopFight() releases it, so the hold spans the delay in which the last blow plays
    // out.
    lastBlow_.take();
    const auto end = [this, win] {
        stopFight();
        endPlay(win);
    };
    // The action runs on the owner, not on this component, so the callback has to check that the
    // component still exists.
    getOwner()->runAction(sequence({wait(delay), call(ifAlive(this, end))}));
}

void UIBattleDungeonComponent::endPlay(bool win)
{
    // Read once and captured by value, so the server and the result popup get the same time,
    // however long the answer takes.
    const float seconds = PlayMode::getFightSeconds();
    const auto ended = whenEnded([this, win, seconds](const ServerAnswer& answer) {
        if (!win) return tellOfDefeat(text(modeType_ == ModeType::DailyDungeon ? "ui_dungeon_lost_ticket" : "ui_dungeon_lost_keys"));
        showResult("PopupBossResult", {ModeDataManager::getInstance()->getSelectedFight(modeType_), seconds, answer.rewards});
    });
    if (modeType_ == ModeType::DailyDungeon)
        PlayMode::endPlayDaily(win, seconds, ended);
    else
        PlayMode::endPlayDungeon(modeType_, win, seconds, ended);
}

void UIBattleDungeonComponent::showResult(std::string_view popup, const FightResult& result)
{
    BackButtonController::withdrawExitQuestion();
    // The popup gets a pointer to the caller's result. endPlay() passes a temporary, so the
    // pointer must not be used after this call.
    PopupCreator::createPopup(popup, &result, UIOrder::Result);
}

void UIBattleDungeonComponent::tellOfDefeat(std::string_view words)
{
    constexpr float kLeavingSeconds = 3.5f;
    SimpleNotification::showNoti(words, {.seconds = kReadingSeconds, .sound = kDefeat});
    // The callback needs no check for a living component, since backToStage() is static and uses
    // no member.
    getOwner()->runAction(sequence({wait(kLeavingSeconds), call([] { backToStage(); })}));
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
    return ui::waitFor(this, std::move(done), ifAlive(this, [this] {
                           // If the screen has already been left by the time the wait fails, a
                           // scene change would pull the player out of wherever they are now.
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
