/*
 * Counts a league fight down and ends it when time runs out, when the player gives up, or when a
 * side turns out to be empty after ten seconds. start() subscribes to the time events that drive
 * timeUpdate(), and these endings meet in end(), which reports to BattleController at most once.
 * stop() sets the same flag, so nothing is reported after it. The flag is never cleared: one
 * component serves one fight.
 */
#include "league/fight/PvPBattleTime.h"

#include "app/GameController.h"
#include "app/TimeEventManager.h"
#include "battle/stage/BattleController.h"
#include "league/core/PvPController.h"
#include "league/fight/PvPFormation.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/widgets/AnswerLook.h"
#include "ui/widgets/FirstTouches.h"

using namespace engine;

namespace {

const ComponentClass<PvPBattleTime> componentClass("PvPBattleTime");

constexpr float kStep = 0.05f;
constexpr float kForfeitAfter = 10;

// A formation that can't be found doesn't count as empty, so it decides nothing.
bool isEmpty(std::string_view formation)
{
    const auto* side = findOnField<PvPFormationBase>(formation);
    return side && side->isEmptySide();
}

}  // namespace

void PvPBattleTime::onAdd()
{
    UIComponentBase::onAdd();
    createUI();
    complete();
}

void PvPBattleTime::onRemove()
{
    // The time manager was given this object as its delegate and must let go of it before the
    // component is removed.
    stop();
    UIComponentBase::onRemove();
}

void PvPBattleTime::createUI()
{
    clock_ = Node::create();
    clock_->setContentSize(UIController::getInstance()->getMenuUISize());
    clock_->setVisible(false);
    UIController::getInstance()->addMenuUI(clock_, UIOrder::BattlePanel);
    ui::addPicture(clock_, "res/dev/ui/common/icon/img/icon_timer_01.png", {.at = ui::atShare(Vec2{0.41f, 0.76f})});
    timeText_ = ui::addText(clock_, "", {.size = 52, .at = ui::atShare(Vec2{0.46f, 0.76f}, {0, 0.5f}), .name = "lbl_time"});
    forfeitButton_ = ui::addButton(clock_,
                                   {.look = AnswerLook::Leave,
                                    .icon = "res/dev/ui/common/icon/img/icon_forfeit.png",
                                    .caption = text("ui_league_forfeit"),
                                    .sort = CustomButton::SortUI::MIDDLE,
                                    .at = ui::atShare(Vec2{0.5f, 0.19f}),
                                    .name = "btn_forfeit"},
                                   [this] { exit(); });
    forfeitButton_->setVisible(false);
}

void PvPBattleTime::start()
{
    const auto* league = PvPController::getInstance()->getBasicData();
    // Without league data the limit is 0, and the first counted step ends the fight as a loss.
    timeLimit_ = timeLeft_ = league ? float(league->BattleTime) : 0;
    clock_->setVisible(true);
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

void PvPBattleTime::stop()
{
    ended_ = true;
    TimeEventManager::getInstance()->removeBasicDelegate(this);
}

void PvPBattleTime::timeUpdate(float seconds)
{
    if (ended_ || GameController::getInstance()->isPlayHeld()) return;
    pendingTime_ += seconds;
    // Short frames are gathered and lose nothing: with 0.016 a frame, the fourth reaches 0.064,
    // and all of that is taken off at once.
    if (pendingTime_ < kStep) return;
    timeLeft_ = std::max(0.f, timeLeft_ - std::exchange(pendingTime_, 0));
    timeText_->setString(format("%.1f", timeLeft_));

    if (timeLeft_ <= 0) return end(false);
    // The visible button also serves as the mark that ten seconds have passed, so the check for an
    // empty side runs only once.
    if (forfeitButton_->isVisible() || getElapsed() < kForfeitAfter) return;
    forfeitButton_->setVisible(true);
    ui::fadeInAfterTaps(forfeitButton_);  // whoever taps for the result, which has its button there, must not lose the fight
    settleEmptySide();
}

void PvPBattleTime::settleEmptySide()
{
    // The player's side is checked first, so two empty sides are a loss.
    if (isEmpty("PvPAllyFormation")) return end(false);
    if (isEmpty("PvPEnemyFormation")) end(true);
}

void PvPBattleTime::end(bool win)
{
    if (std::exchange(ended_, true)) return;
    forfeitButton_->setVisible(false);
    BattleController::getInstance()->onResult(win ? Battle::ResultType::Win : Battle::ResultType::Lose);
}
