#include "battle/stage/BattleStageComponent.h"

#include "app/GameController.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "events/missions/UIContentNoticeComponent.h"
#include "events/rewards/OffRewardManager.h"
#include "events/rewards/TimeRewardManager.h"
#include "events/rewards/popups/PopupEventReward.h"
#include "menu/BottomMenuController.h"
#include "menu/GrowthMarks.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/bottom/UIBottomMenuList.h"
#include "tutorial/TutorialManager.h"
#include "ui/ScreenComponents.h"

using namespace engine;

namespace {

const ComponentClass<BattleStageComponent> componentClass("BattleStageComponent");

constexpr int kLastZoneWithoutBanner = 5;

void reloadMenuUI()
{
    auto* menus = BottomMenuController::getInstance();
    if (menus->getBottomMenu() != MainMenu::None && menus->getBottomMenu() != MainMenu::Tower) menus->reload();
}

/// After a restart, no boss is challenged automatically while a reward is being shown.
void restAutoForRewards()
{
    auto* stage = StageController::getInstance();
    const bool isRewarded =
        OffRewardManager::getInstance()->isReward() || !GameContentManager::getInstance()->getContentCompleteRewardList().empty();
    if (isRewarded && stage->isAutoMode()) stage->setStageAutoMode(false, true);
}

void checkInitGameStart()
{
    auto* game = GameController::getInstance();
    if (!game->getInitStage()) return;
    if (game->getRestarted()) restAutoForRewards();
    game->setInitStage(false);
    game->setRestarted(false);

    markWaysToGrow();
    UIBottomMenuList::pointToLessons();
    GameContentManager::getInstance()->setInitializeCartoon();
    OffRewardManager::getInstance()->showOffReward();
    PopupEventReward::offer();
    if (StageController::getInstance()->getHighZoneNum() > kLastZoneWithoutBanner)
        UIController::getInstance()->getQueue().add("PopupBanner");
}

}  // namespace

void BattleStageComponent::initPlay(Done begun)
{
    if (!std::exchange(isFirstPlay_, false)) return syncResources([this, begun] { beginWaves(begun); });

    UIMenuNoticeController::getInstance()->showGameContentNotice();
    beginWaves([begun] {
        if (auto* notices = findOnMenu<UIContentNoticeComponent>("UIContentNoticeComponent")) notices->showRewardNotice();
        TutorialManager::getInstance()->checkTutorial();
        checkInitGameStart();
        begun();
    });
}

void BattleStageComponent::beginWaves(Done begun)
{
    reloadMenuUI();
    beginPlay(1, [begun] {
        TimeRewardManager::getInstance()->checkTimeReward();
        OffRewardManager::getInstance()->retryOffReward();
        begun();
    });
}

/// The counted waves decide whether the run was cleared.
void BattleStageComponent::endPlay(bool, Done ended) { PlayMode::endPlayStage(stopPlay(std::move(ended))); }
