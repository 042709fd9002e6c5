#include "scenes/boot/KorvoScenePrologue.h"

#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "foundation/FindComponent.h"
#include "net/V2HttpSession.h"
#include "scenes/overlays/SceneLoadingComponent.h"
#include "tutorial/TutorialManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

const SceneClass<KorvoScenePrologue> prologueClass(KorvoSceneController::Prologue);
const SceneClass<KorvoSceneTutorial> tutorialClass(KorvoSceneController::Tutorial);

constexpr int kIntro = 1, kHeroScene = 0;  // content ids
constexpr float kAfterCartoon = 0.5f;
constexpr std::string_view kLand = "res/local/sprite/bg_scroll/stage_01/whole.png";  // the setting of both stories

DB::Struct::ContentData* content(int id) { return GameContentManager::getInstance()->getContentData(id); }

}  // namespace

bool KorvoScenePrologue::isDue()
{
    if (GameServer::V2HttpSession::getInstance()->getLoginCount() == 1) return true;
    return StageController::getInstance()->getHighZoneNum() == 1 && TutorialManager::getInstance()->isTutorial(kIntro);
}

void KorvoScenePrologue::startScene()
{
    then([] { ui::addPicture(UIController::getInstance()->getGameUI(), kLand); });
    then([this] { FindComponent::find(this, "KorvoScreenFrameComponent"); });
    thenShowCartoon(kIntro);
    thenShowCartoon(kHeroScene);
    thenChangeTo(content(kHeroScene) ? KorvoSceneController::Tutorial : KorvoSceneController::Stage);
}

void KorvoScenePrologue::thenShowCartoon(int contentId)
{
    auto* record = content(contentId);
    if (!record) return;
    thenAwait(
        [this, record] { TutorialManager::getInstance()->showCartoon(record, ifAlive(this, [this](LayerStillCut*) { nextStep(); })); });
    thenPause(kAfterCartoon);
}

void KorvoSceneTutorial::startScene()
{
    then([this] { getCurtain()->closeScreen(LoadingType::IdleWithoutBar); });
    thenAwait([this] { FindComponent::create(this, "SetUITutorialComponent", this); });
}
