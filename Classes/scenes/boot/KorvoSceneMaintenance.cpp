#include "app/AudioManager.h"
#include "app/power_save/EcoModeController.h"
#include "foundation/FindComponent.h"
#include "net/FailedRequests.h"
#include "net/SWebSocket.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/Scenery.h"

/// Where the game stands while it can't go on: maintenance, an old version, a lost session, a blocked account.
class KorvoSceneMaintenance : public KorvoSceneBase {
protected:
    void startScene() override;
};

namespace {

const SceneClass<KorvoSceneMaintenance> sceneClass(KorvoSceneController::Maintenance);
const SceneClass<KorvoSceneMaintenance> checkClass(KorvoSceneController::GameStateCheck);

/// Every way on from here is a restart, and until then nobody plays.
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
