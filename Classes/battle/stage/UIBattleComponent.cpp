#include "battle/stage/UIBattleComponent.h"

#include "app/PlayerPrefs.h"
#include "app/TimeEventComponent.h"
#include "battle/characters/UIHeroFormationComponent.h"
#include "battle/characters/UIMobFormationComponent.h"
#include "battle/characters/WBMobFormationComponent.h"
#include "battle/hud/UIBossComponent.h"
#include "battle/hud/UIScoreComponent.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "league/fight/PvPBattleTime.h"
#include "menu/BackButtonController.h"
#include "modes/dungeon/FightResult.h"
#include "modes/dungeon/ModeDataManager.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

using Side = UIBattleComponent::Side;

UIHeroFormationComponent* heroesOf(Side side)
{
    return side == Side::Monsters ? nullptr : findOnField<UIHeroFormationComponent>("UIHeroFormationComponent");
}

}  // namespace

bool UIBattleComponent::init()
{
    if (!UIComponentBase::init()) return false;
    modeType_ = PlayMode::getModeType();
    UIController::getInstance()->changeMenuUI(int(modeType_), true);
    return true;
}

void UIBattleComponent::onAdd()
{
    UIComponentBase::onAdd();
    BattleController::getInstance()->addDelegate(this);
}

void UIBattleComponent::onRemove()
{
    if (modeType_ != ModeType::Stage) PlayerPrefs::getInstance()->resetSyncDungeonData();
    BattleController::getInstance()->removeDelegate(this);
    hold_.release();
    UIComponentBase::onRemove();
}

// --- Start and stop. On the stage, time and panel are the business of its plays.

void UIBattleComponent::start()
{
    if (modeType_ == ModeType::BattleLeague) return startByBattleLeague();
    if (modeType_ != ModeType::Stage) {
        auto* timer = onScene<TimeEventComponent>("TimeEventComponent");
        timer->resetPlayTime();
        timer->startPlayTime();
        if (bossUI_) bossUI_->start();
        if (scoreUI_) scoreUI_->start();
    }
    hold_.release();
}

void UIBattleComponent::stop()
{
    hold_.take();
    if (modeType_ == ModeType::Stage) return;
    if (modeType_ == ModeType::BattleLeague) {
        if (auto* clock = findOnMenu<PvPBattleTime>("PvPBattleTime")) clock->stop();
        return;
    }

    auto* timer = onScene<TimeEventComponent>("TimeEventComponent");
    timer->stopPlayTime();
    timer->savePlayTime();
    if (bossUI_) bossUI_->stop();
    if (scoreUI_) scoreUI_->stop();
    idleObject(Side::Both);
}

void UIBattleComponent::startByBattleLeague()
{
    if (std::exchange(leagueStarted_, true)) return;
    hold_.take();

    auto* panel = UIAnimPanel::create();
    panel->setName("call_to_fight");
    UIController::getInstance()->addMenuUI(panel, UIOrder::Result);
    ui::place(panel, ui::atShare(UIPoint::Center, {0, 0.1f}));
    panel->loadAnimation("res/local/spine/ui/pvp_start_battle/");

    const auto fight = [this] {
        if (resultHandled_) return;  // given up meanwhile
        hold_.release();
        if (auto* clock = findOnMenu<PvPBattleTime>("PvPBattleTime")) clock->start();
    };
    panel->runAction(sequence({wait(panel->playAnimation("create", false).length), hide(), call(ifAlive(this, fight))}));
}

void UIBattleComponent::createBossUI()
{
    Node* menu = UIController::getInstance()->getMenuUI();
    if (modeType_ == ModeType::WorldBoss)
        scoreUI_ = FindComponent::find<UIScoreComponent>(menu, "UIScoreComponent");
    else
        bossUI_ = FindComponent::find<UIBossComponent>(menu, "UIBossComponent");
}

// --- The two sides

template <class Action>
void UIBattleComponent::withMonsters(Side side, Action action) const
{
    if (side == Side::Heroes) return;
    if (modeType_ == ModeType::WorldBoss) {
        if (auto* monsters = findOnField<WBMobFormationComponent>("WBMobFormationComponent")) action(monsters);
    } else if (auto* monsters = findOnField<UIMobFormationComponent>("UIMobFormationComponent")) {
        action(monsters);
    }
}

/// Both sides are counted before either comes in: play is to wait for all of them.
void UIBattleComponent::reloadObject(Side side)
{
    auto* stage = StageController::getInstance();
    const bool isStage = modeType_ == ModeType::Stage;
    const auto drops = isStage ? stage->getWaveData() : StageController::WaveDrops();
    auto* heroes = heroesOf(side);

    resetObject(side);
    if (heroes) heroes->addSpawnHeroesCount();
    withMonsters(side, [](auto* monsters) { monsters->addSpawnMonstersCount(); });
    if (heroes) heroes->reloadSpawnHeroes();
    withMonsters(side, [&](auto* monsters) { monsters->reloadSpawnMonsters(drops.KeyCount, drops.KCoinCount); });
    if (heroes && isStage) stage->setReloadAll(false);
}

void UIBattleComponent::resetObject(Side side)
{
    if (auto* heroes = heroesOf(side)) heroes->resetSpawnHeroes();
    withMonsters(side, [](auto* monsters) { monsters->resetSpawnMonsters(); });
}

void UIBattleComponent::idleObject(Side side)
{
    if (auto* heroes = heroesOf(side)) heroes->playAction(CharCode::Idle);
    withMonsters(side, [](auto* monsters) { monsters->playAction(CharCode::Idle); });
}

void UIBattleComponent::createResultPopup(float playTime, int rank, const OwedRewards& paid)
{
    BackButtonController::withdrawExitQuestion();
    const FightResult result{modeType_, playTime, rank, paid};
    PopupCreator::createPopup(modeType_ == ModeType::Tower ? "PopupTowerResult" : "PopupBossResult", &result, UIOrder::Result);
}
