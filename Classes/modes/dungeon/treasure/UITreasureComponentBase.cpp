/*
 * Runs the course that the treasure games share, from the selected level to the result popup.
 * init() copies the level's data; onAdd() builds the common widgets, then the game's own. When the
 * start overlay exits, start() opens the background, and only after that do time updates reach
 * play(). Games report through setReward(), clearDungeon() and failDungeon(); the first outcome
 * stops the run and leads to endPlayTreasure() after a short delay. Leaving goes there directly
 * through exit(). isDecided_ and isEnded_ keep these paths from finishing twice.
 */
#include "modes/dungeon/treasure/UITreasureComponentBase.h"

#include "app/AudioManager.h"
#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "app/TimeEventManager.h"
#include "battle/Outcome.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/hud/UIModeExit.h"
#include "battle/hud/UIModeStartComponent.h"
#include "engine/action/Actions.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/ui/LoadingBar.h"
#include "foundation/KorvoObjectController.h"
#include "foundation/UIScreenTouch.h"
#include "items/data/RewardList.h"
#include "items/data/UserResourceManager.h"
#include "menu/BackButtonController.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"
#include "modes/dungeon/treasure/PopupTreasureResult.h"
#include "scenes/KorvoSceneController.h"
#include "ui/CustomActionManager.h"
#include "ui/ScreenComponents.h"

using namespace engine;

namespace {

constexpr int kMainOrder = 22000;  // over the monsters
constexpr float kRewardRow = 0.88f;
constexpr float kEndDelay = 0.5f;

void leaveForStage() { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); }

}  // namespace

bool UITreasureComponentBase::init()
{
    const auto* level = ModeDataManager::getInstance()->getSelectedTreasure();
    if (!level || !UIComponentBase::init()) return false;
    level_ = *level;
    perKill_ = ModeDataManager::getTreasureDungeonPerDropQnty(level);
    monsterCount_ = ModeDataManager::getTreasureDungeonMobCnt(level);
    remainingTime_ = float(level_.TimeLimit);
    untilSpawn_ = drawSpawnInterval();
    return true;
}

void UITreasureComponentBase::onAdd()
{
    UIComponentBase::onAdd();
    getAtlas()->addAtlas("res/dev/ui/mode/sheet_mode_treasure.plist");
    auto* root = UIController::getInstance();
    mainLayout_ = Layout::create(root->getGameUISize());
    root->addGameUI(mainLayout_, kMainOrder);
    ui::place(mainLayout_, UIPoint::Center);

    // The coin game brings its own pad and combo display, so its common bar and labels stay null;
    // setReward() and finish() check for that.
    if (level_.getType() != TreasureDungeonType::Coin) {
        createProgressBar();
        createRewardUI();
        addListener(UIScreenTouch::kTapped, [this] { setTouchEvent(); });
    }
    if (auto* overlay = findOnMenu<UIModeStartComponent>("UIModeStartComponent")) {
        overlay->reloadUI();
        // createHint() runs now, when the callback is made, so the hint is visible until the
        // overlay exits.
        overlay->exitCallback(ifAlive(this, [this, hint = createHint()] {
            hint->setVisible(false);
            start();
        }));
    }
    auto* exitButton = UIModeExit::addToMenu(UIOrder::BottomMenuTop);
    exitButton->exitCallback = BackButtonController::showExitPopup;
    exitButton->show();

    // Comes after the bar and the reward, as a game's createUI() may already call
    // setProgressBar().
    createUI();
    complete();
}

void UITreasureComponentBase::onRemove()
{
    stop();
    ModeDataManager::resetTreasureData();
    PlayerPrefs::getInstance()->resetSyncDungeonData();
    UIComponentBase::onRemove();
}

/// Explains the game until it starts.
Node* UITreasureComponentBase::createHint()
{
    auto* plate = ui::addPicture(mainLayout_, "res/dev/ui/common/base/img/img_bg_box_01.png",
                                 {.size = {640, 120}, .border = 30, .at = ui::atShare(Vec2{0.5f, 0.335f}), .order = 2, .name = "hint"});
    ui::addText(plate, descriptText(level_.DetailsText_03, monsterCount_),
                {.size = 27, .area = {600, 96}, .align = AlignX::Center, .alignY = AlignY::Center});
    return plate;
}

// --- The bar and the reward

void UITreasureComponentBase::createProgressBar()
{
    auto* trough = ui::addPicture(mainLayout_, "res/dev/ui/mode/treasure/img/img_bg_bar_stone_01.png",
                                  {.at = ui::atShare(Vec2{0.5f, 0.8f}), .order = 1, .name = "progressBarBG"});
    progressBar_ = ui::add(trough, LoadingBar::create("res/dev/ui/mode/treasure/img/img_bar_stone_01.png"));
    finishLine_ = ui::addPicture(progressBar_, "res/dev/ui/mode/treasure/img/img_bar_stone_finishline_01.png", {.name = "barLine"});
    // The key game counts keys on this bar, the gold and ruby games count seconds.
    const bool isTimed = level_.getType() != TreasureDungeonType::Key;
    ui::addPicture(trough, isTimed ? "res/dev/ui/mode/treasure/img/img_timeup_ico.png" : "res/dev/ui/common/icon/img/icon_monsters_01.png",
                   {.fit = {76, 76}, .at = UIPoint::OnLeft});
    progressLabel_ = ui::addText(trough, "", {.size = 44, .name = "lbl_progress"});
}

void UITreasureComponentBase::setProgressBar(const std::string& caption, float percent)
{
    progressBar_->setPercent(percent);
    ui::place(finishLine_, ui::atShare(Vec2{progressBar_->getPercent() / 100, 0.5f}));
    progressLabel_->setString(caption);
}

void UITreasureComponentBase::createRewardUI()
{
    const float halfGap = level_.getType() == TreasureDungeonType::Gold ? 140 : 80;
    const ui::Place figures = ui::atShare(UIPoint::Center, {0, kRewardRow - 0.5f}, {halfGap, 0});
    rewardIcon_ = ui::addPicture(mainLayout_, UserResourceManager::getInstance()->getItemIconPath(level_.ItemCategory, level_.RewardItemId),
                                 {.size = {64, 64}, .at = ui::atShare(UIPoint::Center, {0, kRewardRow - 0.5f}, {-halfGap, 0})});
    gainLabel_ = ui::addText(mainLayout_, "", {.size = 38, .color = Color{255, 227, 17}, .at = figures});
    rewardLabel_ = ui::addText(mainLayout_, "0", {.size = 59, .at = figures, .order = 1, .name = "lbl_reward"});
    // Anchored at the right edge, so a longer number grows towards the icon on the left.
    for (auto* label : {gainLabel_, rewardLabel_}) label->setAnchorPoint({1, 0.5f});
}

void UITreasureComponentBase::setReward(const FloatsInteger& total)
{
    // Callers pass the new total, not the gain: going from 10 to 15 shows a gain of 5. The total
    // is stored even where there is no label, which the coin game relies on.
    const FloatsInteger gain = total - std::exchange(rewardTotal_, total);
    if (!rewardLabel_ || gain.isZero()) return;
    rewardLabel_->setString(total.toString());
    rewardIcon_->stopActions();
    rewardIcon_->runAction(CustomActionManager::createScaleInOutAction(0.125f, 1.25f, 0.05f, 1, 1));
    showGain(gain);
}

/// Gains within a second are shown as one.
void UITreasureComponentBase::showGain(const FloatsInteger& gain)
{
    const bool isNew = Clock::seconds() >= gainEnds_;
    // Gains of 5 at 0, 0.4 and 0.9 seconds show +5, +10 and +15; one at 1.2 starts again at +5.
    // The second counts from the first gain and is not extended by later ones.
    if (isNew) {
        recentGain_ = 0;
        gainEnds_ = Clock::seconds() + 1;
        gainLabel_->setPosition(rewardLabel_->getPosition() + Vec2{0, 44});
    }
    recentGain_ += gain;
    gainLabel_->setString("+" + recentGain_.toString());
    if (isNew) {
        // The animation lasts 1.25 seconds, longer than the window, so an old one may still be
        // fading the label.
        gainLabel_->stopActions();
        gainLabel_->setOpacity(255);
        gainLabel_->runAction(sequence({moveBy(0.15f, {0, 16}), wait(1), fadeOut(0.1f)}));
    }
}

// --- The run

void UITreasureComponentBase::start()
{
    AudioManager::getInstance()->playBGM(level_.BGM, true);
    auto* background = findOnField<UIDungeonBackgroundComponent>("UIDungeonBackgroundComponent");
    if (!background) return;

    // Set before the animation starts, so that its end is not missed.
    background->openAnimCallback(ifAlive(this, [this, background] {
        background->playBackgroundAnim(format("idle_%02d", level_.Difficulty), true);
        if (isEnded_ || isDecided_) return;
        if (monsterCount_ <= 0) return failDungeon();
        TimeEventManager::getInstance()->setBasicDelegate(this);
        isRunning_ = true;
    }));
    background->playBackgroundAnim(format("open_%02d", level_.Difficulty), false);
}

void UITreasureComponentBase::stop()
{
    isRunning_ = false;
    TimeEventManager::getInstance()->removeBasicDelegate(this);
}

void UITreasureComponentBase::timeUpdate(float seconds)
{
    // While play is held no time passes for the game: neither the clock nor the wait for the next
    // spawn advances.
    if (isRunning_ && !GameController::getInstance()->isPlayHeld()) play(seconds);
}

void UITreasureComponentBase::setTimer()
{
    // A limit of 0 shows an empty bar instead of dividing by zero. With 12.5 of 50 seconds left,
    // the bar stands at 25.
    setProgressBar(format("%.1f", remainingTime_), level_.TimeLimit > 0 ? remainingTime_ / float(level_.TimeLimit) * 100 : 0);
}

void UITreasureComponentBase::countDown(float seconds)
{
    // Clamped, so a tick that overshoots still ends at exactly 0 and meets the comparison below.
    remainingTime_ = std::max(0.f, remainingTime_ - seconds);
    setTimer();
    if (remainingTime_ == 0) failDungeon();
}

float UITreasureComponentBase::drawSpawnInterval() const
{
    // The times are in hundredths of a second. With a minimum of 50, a maximum of 100 and a gap of
    // 20 there are 2 steps, so the draw gives 0.5, 0.7 or 0.9 seconds. A gap of 0 leaves just the
    // minimum, capped at the maximum.
    const int steps = level_.RespawnTimeGap > 0 ? (level_.RespawnTimeMax - level_.RespawnTimeMin) / level_.RespawnTimeGap : 0;
    return float(std::min(level_.RespawnTimeMin + level_.RespawnTimeGap * sharedRandom().integer(0, steps), level_.RespawnTimeMax)) / 100;
}

bool UITreasureComponentBase::isSpawnDue(float seconds)
{
    // The count is tested first, so the wait stops running down once all have been spawned. A long
    // tick still gives one spawn, and its excess is not carried over.
    if (spawnedCount_ >= monsterCount_ || (untilSpawn_ -= seconds) > 0) return false;
    untilSpawn_ = drawSpawnInterval();
    ++spawnedCount_;
    return true;
}

DungeonObject* UITreasureComponentBase::loadMonster()
{
    // The monster joins monsters_ at once, but the caller still has to place and spawn it.
    DungeonObject* monster = monsters_.emplace_back(KorvoObjectController::getInstance()->findDungeonObject());
    monster->reset();
    monster->setActiveType(ActiveType::Loaded);
    monster->setOffsetZOrder(kMonsterOrder);
    monster->setTreasureDungeonType(level_.getType());
    monster->setMotion(level_.Motion, level_.MobSkin);
    monster->setReport(ifAlive(this, [this](DungeonObject* gone, DungeonObject::MonsterState state) { objectAction(gone, state); }));
    return monster;
}

// --- The end of the run

void UITreasureComponentBase::clearDungeon() { finish(true); }

void UITreasureComponentBase::failDungeon() { finish(false); }

void UITreasureComponentBase::finish(bool clear)
{
    // The first outcome wins, and none is taken once the player has left.
    if (isEnded_ || std::exchange(isDecided_, true)) return;
    isClear_ = clear;
    stop();
    Events::send(event::kScreenTouchDisabled);
    // After a clear the monsters are not reset here, so the last one hit can still finish its
    // animation.
    if (!clear) {
        ui::play(kDefeat);
        if (progressLabel_) progressLabel_->setString("0");
        resetMonsters();
    }
    mainLayout_->runAction(sequence({wait(kEndDelay), call(ifAlive(this, [this] { endPlayTreasure(false); }))}));
}

void UITreasureComponentBase::resetMonsters()
{
    // monsters_ is emptied before the resets, so whatever they set off can't change the list being
    // walked.
    for (auto* monster : std::exchange(monsters_, {})) monster->reset();
}

void UITreasureComponentBase::exit(bool holdGame)
{
    if (holdGame) hold_.take();
    stop();
    resetMonsters();  // or they would keep going behind the result and count as missed
    endPlayTreasure(true);
}

void UITreasureComponentBase::endPlayTreasure(bool hasLeft)
{
    // A player can leave during the delay after a clear. exit() then ends the run first, and the
    // delayed call stops here.
    if (std::exchange(isEnded_, true)) return;
    ModeDataManager::getInstance()->saveTreasureDungeonReward(rewardTotal_);

    const PopupTreasureResult::Run run = {.kills = std::min(killCount_, monsterCount_),
                                          .maxKills = monsterCount_,
                                          .clear = isClear_,
                                          .level = level_.Level,
                                          .exp = level_.Exp,
                                          .maxExp = level_.MaxExp};
    const auto showResult = ui::waitFor(this, [run](const ServerAnswer& answer) {
        run.paid.add(answer.rewards.take());
        PopupTreasureResult::open(run, leaveForStage);
    });
    const auto unanswered = ifAlive(this, [this] {
        if (getOwner() && getOwner()->isOnScene()) leaveForStage();  // there is no other way to leave the field by now
    });
    // Leaving does not count as a clear, even if the run had already been decided as one.
    PlayMode::endPlayTreasure(isClear_ && !hasLeft, hasLeft ? 0 : 1, ui::orElse(showResult, unanswered));
}
