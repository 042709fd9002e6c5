#include "battle/stage/BattleStageComponent.h"

#include "app/GameController.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "events/missions/UIContentNoticeComponent.h"
#include "events/rewards/OffRewardManager.h"
#include "events/rewards/TimeRewardManager.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UISideMenuComponent.h"
#include "tutorial/TutorialManager.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

const ComponentClass<BattleStageComponent> componentClass("BattleStageComponent");

constexpr int kFirstTutorial = 1;
constexpr int kLastZoneWithoutBanner = 5;

void reloadMenuUI()
{
    auto* menus = BottomMenuController::getInstance();
    if (menus->getBottomMenu() != MainMenu::None && menus->getBottomMenu() != MainMenu::Tower) menus->reload();
}

/// After a restart, no boss comes unasked while a reward is being shown.
void stopAutoChallenge()
{
    auto* stage = StageController::getInstance();
    if (!stage->isAutoMode()) return;
    stage->setStageAutoMode(false, true);
    if (auto* sideMenu = findOnMenu<UISideMenuComponent>("UISideMenuComponent")) sideMenu->setAutoMode();
}

void showInitPopup(bool restarted)
{
    const auto rewards = GameContentManager::getInstance()->getContentCompleteRewardList();
    for (auto* reward : rewards)
        PopupCreator::createPopup("PopupEventReward", reward, UIOrder::ResourceBar, restarted ? UITag::Plain : UITag::Pausing);
    if (restarted && !rewards.empty()) stopAutoChallenge();
}

void checkInitGameStart()
{
    auto* game = GameController::getInstance();
    if (!game->getInitStage()) return;
    const bool restarted = game->getRestarted();
    game->setInitStage(false);
    game->setRestarted(false);

    if (auto* notices = findOnMenu<UIContentNoticeComponent>("UIContentNoticeComponent")) notices->showRewardNotice();
    GameContentManager::getInstance()->setInitializeCartoon();
    showInitPopup(restarted);

    const int highest = StageController::getInstance()->getHighZoneNum();
    if (highest > kLastZoneWithoutBanner) PopupCreator::createPopup("PopupBanner", {}, UIOrder::ResourceBar);
    if (highest == 1) TutorialManager::getInstance()->showTutorial(kFirstTutorial);

    OffRewardManager::getInstance()->showOffReward([restarted](bool granted) {
        if (granted && restarted) stopAutoChallenge();
    });
    TutorialManager::getInstance()->m_firstTutorialShown = false;
}

}  // namespace

void BattleStageComponent::initPlay(Done begun)
{
    if (!std::exchange(isFirstPlay_, false)) return syncResources([this, begun] { beginWaves(begun); });

    UIMenuNoticeController::getInstance()->showGameContentNotice();
    beginWaves([begun] {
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

/// Whether the run was cleared follows from the counted waves.
void BattleStageComponent::endPlay(bool, Done ended) { PlayMode::endPlayStage(stopPlay(std::move(ended))); }
