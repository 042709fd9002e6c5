/*
 * Ends a fight in the tower or against the world boss and leads the player to the result, a notice
 * or back to the stage. The two components are registered by name at the bottom and differ in what
 * decides the outcome: the tower sends a win or a loss and waits for an answer, while the boss
 * takes the score gathered so far. In the tower, a finished fight and an early exit meet in one
 * method and differ only in what follows a loss.
 */
#include "app/Texts.h"
#include "battle/hud/UIModeExit.h"
#include "battle/hud/UIScoreComponent.h"
#include "foundation/FindComponent.h"
#include "menu/BackButtonController.h"
#include "modes/dungeon/FightResult.h"
#include "modes/dungeon/UIBattleDungeonComponent.h"
#include "modes/tower/TowerManager.h"
#include "modes/tower/WorldBossController.h"
#include "ui/UIController.h"

/// Runs the fights in the tower and against the world boss.
namespace {

/// Leaving counts as a loss, so the exit button asks first. There is no message afterwards.
class UITowerComponent : public UIBattleDungeonComponent {
    void createUI() override
    {
        UIBattleDungeonComponent::createUI();
        if (auto* door = dynamic_cast<UIModeExit*>(UIController::getInstance()->findMenuUI("UIModeExit")))
            door->exitCallback = BackButtonController::showExitPopup;
    }

    void endPlay(bool win) override
    {
        end(win, [this] { tellOfDefeat(text("ui_tower_lost")); });
    }

    void exitPlay() override { end(false, backToStage); }

    void end(bool win, const engine::Callback<void()>& afterLoss)
    {
        auto* tower = TowerManager::getInstance();
        const auto* floor = tower->getPlayFloor();  // read before the answer moves the player up
        // The time is taken now and copied into the callback with the floor and the outcome, so
        // the result shows this fight's values. afterLoss is copied too, because the reference may
        // be gone when the answer comes.
        tower->endPlay(win, whenEnded([=, seconds = TowerManager::getPlayTime()](const ServerAnswer& answer) {
                           win ? showResult("PopupTowerResult", {floor, seconds, answer.rewards}) : afterLoss();
                       }));
    }
};

/// However it ends, the damage counts.
class UIWorldBossComponent : public UIBattleDungeonComponent {
    void createUI() override
    {
        // Has to run before start and stop, which call the panel through this pointer.
        panel_ = FindComponent::find<UIScoreComponent>(UIController::getInstance()->getMenuUI(), "UIScoreComponent");
    }

    void start() override
    {
        UIBattleDungeonComponent::start();
        panel_->start();
    }

    void stop() override
    {
        UIBattleDungeonComponent::stop();
        panel_->stop();
    }

    void endPlay(bool) override
    {
        auto* bosses = WorldBossController::getInstance();
        bosses->endPlay(bosses->getTotalScore(), backToStage);
    }

    void exitPlay() override { endPlay(false); }
    std::string_view getMonsters() const override { return "WBMobFormationComponent"; }

    UIScoreComponent* panel_ = nullptr;
};

const ComponentClass<UITowerComponent> towerDriver("UITowerComponent");
const ComponentClass<UIWorldBossComponent> worldBossDriver("UIWorldBossComponent");

}  // namespace
