#include "app/AudioManager.h"
#include "app/power_save/EcoModeController.h"
#include "foundation/FindComponent.h"
#include "net/FailedRequests.h"
#include "net/SWebSocket.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/Scenery.h"

/// The scene for times when the game can't go on: maintenance, an old version, a lost session, a blocked account.
class KorvoSceneMaintenance : public KorvoSceneBase {
protected:
    void startScene() override;
};

namespace {

const SceneClass<KorvoSceneMaintenance> sceneClass(KorvoSceneController::Maintenance);
const SceneClass<KorvoSceneMaintenance> checkClass(KorvoSceneController::GameStateCheck);

/// The only way on from here is a restart, and until then nobody is playing.
void stopPlaying()
{
    AudioManager::getInstance()->stopBGM();
    EcoModeController::getInstance()->resetEcoModeData();
    FailedRequests::getInstance()->reset();
    SWebSocket::getInstance()->dailyReset();
}

}  // namespace

void KorvoSceneMaintenance::startScene()
{
    then(stopPlaying);
    then([this] { Scenery::addLandscape(this); });
    then([this] { FindComponent::create(this, "KorvoMaintenanceComponent"); });
}
