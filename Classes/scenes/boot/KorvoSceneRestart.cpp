#include "scenes/boot/KorvoSceneRestart.h"

#include "app/FeatureCalls.h"
#include "app/GameController.h"
#include "app/Reset.h"
#include "scenes/Scenery.h"
#include "scenes/boot/KorvoGameServiceComponent.h"

namespace {

const SceneClass<KorvoSceneRestart> sceneClass(KorvoSceneController::Restart);

}  // namespace

void KorvoSceneRestart::startScene()
{
    then([] { GameController::getInstance()->setRestarted(true); });
    then(features::reportChanges);
    then(features::reportLeagueParties);
    then(ResetAtRestart::run);
    then(emptyCaches);
    then([this] { Scenery::addBackdrop(this); });
    if (getData().contains(kFromLogo)) return thenChangeTo(KorvoSceneController::Logo);

    thenAwait<KorvoGameServiceComponent>();  // the server's address was forgotten too
    thenChangeTo(KorvoSceneController::Splash);
}
