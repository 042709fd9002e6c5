#include "foundation/VMHelper.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/overlays/SceneLoadingComponent.h"

using namespace engine;

/// Between two play scenes, behind the closed curtain: releases what the old scene has loaded before the new one loads.
class KorvoSceneLoading : public KorvoSceneBase {
protected:
    void startScene() override;
};

namespace {

const SceneClass<KorvoSceneLoading> sceneClass(KorvoSceneController::Loading);

}  // namespace

void KorvoSceneLoading::startScene()
{
    const auto next = SceneType(VMHelper::getInt(getData(), KorvoSceneController::kNextScene, KorvoSceneController::Stage));
    then(emptyCaches);
    then([this] { getCurtain()->closeScreen(LoadingType::IdleWithoutBar); });
    then([this, next] { KorvoSceneController::getInstance()->createScene(next, getData()); });
}
