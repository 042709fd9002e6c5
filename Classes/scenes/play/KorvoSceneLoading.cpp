#include "scenes/play/KorvoSceneLoading.h"

#include "foundation/VMHelper.h"
#include "scenes/overlays/SceneLoadingComponent.h"

using namespace engine;

namespace {

constexpr const char* kNextScene = "NextScene";

}  // namespace

ValueMap KorvoSceneLoading::leadTo(SceneType type, ValueMap data)
{
    data[kNextScene] = int(type);
    return data;
}

void KorvoSceneLoading::startScene()
{
    const auto next = SceneType(VMHelper::getInt(getData(), kNextScene, KorvoSceneController::Stage));
    then(emptyCaches);
    then([this] { getCurtain()->closeScreen(LoadingType::IdleWithoutBar); });
    then([this, next] { KorvoSceneController::getInstance()->createScene(next, getData()); });
}
