#include "app/GameEvents.h"
#include "app/TimeManager.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/ProgressStrip.h"
#include "scenes/SceneNotice.h"
#include "scenes/Scenery.h"
#include "scenes/boot/KorvoLoadUserData.h"
#include "scenes/boot/KorvoScenePrologue.h"

using namespace engine;

/// Loads everything that the server knows about the player, behind a progress bar.
class KorvoSceneInitialize : public KorvoSceneBase {
public:
    bool hasPlayer() const override { return hasPlayer_; }

protected:
    void startScene() override;

private:
    bool hasPlayer_ = false;
};

namespace {

const SceneClass<KorvoSceneInitialize> sceneClass(KorvoSceneController::Initialise);

void showProgress(Node* scene)
{
    Scenery::addTitle(scene);
    auto* bar = ProgressStrip::addTo(scene, bootText("boot_user_data"));
    scene->listen(event::kLoadingPercent, [bar](const Payload& percent) { bar->setPercent(float(percent.number())); });
}

void enterGame()
{
    using Scenes = KorvoSceneController;
    Scenes::getInstance()->changeScene(KorvoScenePrologue::isDue() ? Scenes::Prologue : Scenes::Stage);
}

}  // namespace

void KorvoSceneInitialize::startScene()
{
    then([this] { showProgress(this); });
    thenAwait([this] { TimeManager::getInstance()->syncTimeGMT(ifAlive(this, [this] { nextStep(); })); });
    thenAwait<KorvoLoadUserData>();
    thenPause(ProgressStrip::kSecondsToFill);
    then([this] { hasPlayer_ = true; });
    then(enterGame);
}
