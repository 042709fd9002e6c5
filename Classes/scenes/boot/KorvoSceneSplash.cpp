#include "app/AudioManager.h"
#include "app/FinderLocaleManager.h"
#include "foundation/FindComponent.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/boot/KorvoLoadGameData.h"
#include "scenes/boot/KorvoLoginComponent.h"
#include "scenes/boot/KorvoSplashComponent.h"
#include "scenes/boot/KorvoTermsComponent.h"
#include "ui/UIController.h"

/// The title screen: terms, login, and loading the game's own data.
class KorvoSceneSplash : public KorvoSceneBase {
protected:
    void startScene() override;
};

namespace {

const SceneClass<KorvoSceneSplash> sceneClass(KorvoSceneController::Splash);

void useDownloadedTexts()
{
    FinderLocaleManager::getInstance()->setIsJsonFile(true);
    LanguageManager::getInstance()->setIsFontFile(true);
}

void playTitleMusic()
{
    AudioManager::getInstance()->preloadBGM();
    AudioManager::getInstance()->playBGM("BGM.Scene.Splash01", true);
}

}  // namespace

void KorvoSceneSplash::startScene()
{
    then(useDownloadedTexts);
    then(playTitleMusic);
    then([] { FindComponent::create(UIController::getInstance()->getMenuUI(), "UIInGameLoadingComponent"); });
    thenAwait<KorvoSplashComponent>();
    thenAwait<KorvoTermsComponent>();
    thenAwait<KorvoLoginComponent>();
    thenAwait<KorvoLoadGameData>();
    thenChangeTo(KorvoSceneController::Initialise);
}
