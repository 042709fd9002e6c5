/*
 * Switches the menu layer between the stage, its boss and other play modes, and tells whether the
 * running waves are uncovered. Panels are picked from the menu nodes by their order and name, and
 * a few components are then set separately. stageVisible_ remembers whether the upper part is
 * wanted, so that a return to the stage mode doesn't bring back an interface that was hidden on
 * purpose.
 */
#include "ui/UIController.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/power_save/EcoModeController.h"
#include "battle/stage/StageController.h"
#include "engine/scene/Node.h"
#include "events/missions/UIMissionComponent.h"
#include "events/missions/UINextContentNoticeComponent.h"
#include "events/rewards/UITimeRewardComponent.h"
#include "foundation/FindComponent.h"
#include "menu/BottomMenuController.h"
#include "menu/UIBottomMenuComponent.h"
#include "menu/UIResourceComponent.h"
#include "menu/UISideMenuComponent.h"
#include "net/FailedRequests.h"
#include "scenes/KorvoSceneController.h"
#include "ui/ScreenComponents.h"

#include <algorithm>
#include <span>

using namespace engine;

namespace {

// What stays when the stage's interface is hidden, and what its upper part consists of.
constexpr std::string_view kAlwaysThere[] = {"UISideMenuLeft", "UISideMenuRight", "UIMission", "UIStageLayout"};
// The side menus are in both lists: setVisibleStageUI() leaves them alone, and
// setVisibleTopStageUI() switches them.
constexpr std::string_view kUpperPart[] = {"UIZoneMove",      "UIZoneNavi",      "UIWaveNavi", "UISideMenuLeft",
                                           "UISideMenuRight", "UIChallengeBoss", "UIAutoMode"};

bool isAmong(const Node* node, std::span<const std::string_view> names) { return std::ranges::count(names, node->getName()) > 0; }

}  // namespace

void UIController::changeMenuUI(int mode, bool reapply)
{
    // Nothing happens if the mode stays the same, unless the caller insists.
    if (mode == menuMode_ && !reapply) return;

    // Shows the layer as a whole; the nodes in it keep their own visibility.
    if (mode == NoMode) setVisibleMenuUI(true);
    if (mode == StageMode) changeMenuStageUI();
    if (mode == StageBossMode) changeMenuStageBossUI();
    // NoMode is recorded as StageMode. After changeMenuUI(0) the mode is 1, and a following
    // changeMenuUI(1) returns at the top unless it reapplies. Other numbers, such as 5, are
    // recorded without showing or hiding panels.
    menuMode_ = mode == NoMode ? StageMode : mode;

    if (auto* menu = findOnMenu<UIBottomMenuComponent>("UIBottomMenuComponent")) menu->setEnabledBottomHeroAnim(mode == StageMode);
    if (mode == StageMode) {
        // The whole stage interface has just been shown, including parts that have their own rules for that.
        if (auto* menu = UIBottomMenuComponent::find()) menu->reloadStageUIPosition();
        if (auto* sideMenu = UISideMenuComponent::find()) sideMenu->setAutoMode();
    }
    if (mode == StageBossMode) Events::send(MenuEvent::ShowHeroBar);
}

void UIController::changeMenuStageUI()
{
    setVisibleStageUI(true);
    // Takes back what the line above has shown, so the interface ends up hidden.
    if (!stageVisible_) setVisibleStageUI(false);
}

void UIController::changeMenuStageBossUI()
{
    setVisibleStageUI(false);
    const int openMenu = BottomMenuController::getInstance()->getBottomMenu();
    // An open menu is closed by an event with its number; with none open there is nothing to send.
    if (openMenu != BottomMenuController::kNone) Events::send(MenuEvent::Close, openMenu);
    closeOpenPopups();
    Events::send(event::kEnterBoss);
}

bool UIController::isStageBare() const
{
    const auto* stage = StageController::getInstance();
    if (KorvoSceneController::getInstance()->getPlaySceneType() != KorvoSceneController::Stage) return false;
    if (stage->isChallengeBoss() || stage->isStageBoss() || EcoModeController::getInstance()->isOn()) return false;
    // Loading counts as covered, and so does a failed request that is still listed.
    if (GameController::getInstance()->IsLoading() || FailedRequests::getInstance()->first()) return false;
    return BottomMenuController::getInstance()->getBottomMenu() == BottomMenuController::kNone && !getTopmost();
}

void UIController::setVisibleStageUI(bool visible)
{
    for (auto* node : menuNodes_.getNodes()) {
        // Only nodes at exactly the stage's order are switched; menus and toasts at other orders
        // stay as they are.
        if (node->getOrder() != UIOrder::Stage || isAmong(node, kAlwaysThere)) continue;
        node->setVisible(visible);
        // A movement or fade that is still running would otherwise go on after the switch.
        node->stopActions();
    }

    // These are found by component name and not by order, so the list of what stays doesn't shield
    // them. Each may be missing on the present screen. For the resource bar this step changes only
    // whether it takes touches.
    if (auto* bar = findOnMenu<UIResourceComponent>("UIResourceComponent")) bar->setTouchEnabled(visible);
    if (auto* card = findOnMenu<UINextContentNoticeComponent>("UINextContentNoticeComponent")) card->setVisible(visible);
    if (auto* strip = findOnMenu<UIMissionComponent>("UIMissionComponent")) strip->setVisible(visible);
    if (auto* button = findOnMenu<UITimeRewardComponent>("UITimeRewardComponent")) button->setVisible(visible);
}

void UIController::setVisibleTopStageUI(bool visible)
{
    // Remembered for changeMenuStageUI(), which reads it when the stage mode comes back.
    stageVisible_ = visible;
    for (auto* node : menuNodes_.getNodes()) {
        if (node->getOrder() == UIOrder::Stage && isAmong(node, kUpperPart)) node->setVisible(visible);
    }
    // After the loop, because the side menu and the bottom menu have their own rules for parts
    // that it has just switched.
    if (auto* sideMenu = UISideMenuComponent::find()) sideMenu->setAutoMode();
    if (auto* menu = FindComponent::find<UIBottomMenuComponent>(getMenuUI(), "UIBottomMenuComponent")) menu->reloadStageUIPosition();
}
