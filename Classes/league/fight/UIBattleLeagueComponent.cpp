/*
 * Leads a league fight from placing the parties to the result popup. onAdd() clears old buffs and
 * loads both formations; start() shows the call to fight and then sets the battle and the clock
 * going. The first result() stops both, puts the fighters at rest and, after the delay, reports to
 * the server through PvPController. resultHandled_ lets only this first outcome count.
 */
#include "league/fight/UIBattleLeagueComponent.h"

#include "engine/action/Actions.h"
#include "foundation/KorvoObjectController.h"
#include "league/core/PvPController.h"
#include "league/fight/PvPBattleTime.h"
#include "league/fight/PvPFormation.h"
#include "league/screens/popups/PopupBattleLeagueResult.h"
#include "menu/BackButtonController.h"
#include "stats/BTSManager.h"
#include "ui/Request.h"
#include "ui/Screen.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

const ComponentClass<UIBattleLeagueComponent> componentClass("UIBattleLeagueComponent");

constexpr std::string_view kFormations[] = {"PvPAllyFormation", "PvPEnemyFormation"};

// May be null, so callers check it.
PvPBattleTime* findClock() { return findOnMenu<PvPBattleTime>("PvPBattleTime"); }

}  // namespace

void UIBattleLeagueComponent::onAdd()
{
    UIBattleComponent::onAdd();
    initBattle();
    complete();
}

void UIBattleLeagueComponent::initBattle()
{
    // Must come before loading, which gives the parties their buffs; clearing afterwards would
    // take them away again.
    BTSManager::getInstance()->clearAll();
    for (const auto name : kFormations) FindComponent::find<PvPFormationBase>(getOwner(), name)->loadCharacteres();
}

void UIBattleLeagueComponent::start()
{
    if (std::exchange(isCalled_, true)) return;
    // Calls the base class on purpose: this class's own stop() would also mark the clock as ended,
    // and it could not run afterwards.
    UIBattleComponent::stop();

    auto* panel = UIAnimPanel::create();
    panel->setName("call_to_fight");
    UIController::getInstance()->addMenuUI(panel, UIOrder::Result);
    ui::place(panel, ui::atShare(UIPoint::Center, {0, 0.1f}));
    panel->loadAnimation("res/local/spine/ui/pvp_start_battle/");

    const auto fight = [this] {
        if (resultHandled_) return;  // given up meanwhile
        UIBattleComponent::start();
        if (findClock()) findClock()->start();
    };
    // The panel runs this action, not the component, so ifAlive guards against a component that is
    // gone when the animation ends.
    panel->runAction(sequence({wait(panel->playAnimation("create", false).length), hide(), call(ifAlive(this, fight))}));
}

void UIBattleLeagueComponent::stop()
{
    UIBattleComponent::stop();
    if (findClock()) findClock()->stop();
}

void UIBattleLeagueComponent::result(bool win, float delay)
{
    if (std::exchange(resultHandled_, true)) return;
    // Also ends the clock, so time running out during the delay can't report a second outcome.
    stop();
    for (const auto name : kFormations) {
        if (auto* side = findOnField<PvPFormationBase>(name)) side->playAction(CharCode::Idle);
    }
    getOwner()->runAction(sequence({wait(delay), call(ifAlive(this, [this, win] { endPlay(win); }))}));
}

// Giving up goes through the clock, which reports a loss unless it has already ended.
void UIBattleLeagueComponent::exit(bool)
{
    if (auto* clock = findClock()) clock->exit();
}

/// Opens the result even if the request fails, because it is the only way to leave the field.
void UIBattleLeagueComponent::endPlay(bool win)
{
    auto* league = PvPController::getInstance();
    const auto* field = KorvoObjectController::getInstance();
    const auto* clock = findClock();
    // Copied before the request, so the popup gets the level from before the answer. TimeUp is 1
    // only for a loss with the clock run out: giving up with 12 seconds left gives 0.
    const ValueMap outcome = {{"Clear", int(win)},
                              {"Level", league->getUserData() ? league->getUserData()->Level : 0},
                              {"TimeUp", int(!win && clock && clock->isTimeUp())}};
    const Callback<void(const OwedRewards&)> showResult = ifAlive(this, [this, outcome](const OwedRewards& paid) {
        // The answer may arrive after the player has left the field, and then no popup must open.
        if (!getOwner() || !getOwner()->isOnScene()) return;
        BackButtonController::withdrawExitQuestion();
        auto* result = PopupCreator::createPopup("PopupBattleLeagueResult", &outcome);
        if (result) static_cast<PopupBattleLeagueResult*>(result)->paid = paid;
    });
    league->endPlay(win, field->getCharSpawnCount(IdentityType::Hero), field->getCharSpawnCount(IdentityType::Mob),
                    clock ? clock->getElapsed() : 0,
                    ui::orElse([showResult](const ServerAnswer& answer) { showResult(answer.rewards); }, [showResult] { showResult({}); }));
}
