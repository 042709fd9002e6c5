#include "app/LanguageManager.h"
#include "scenes/KorvoSceneBase.h"
#include "scenes/SceneNotice.h"
#include "scenes/Scenery.h"
#include "scenes/boot/KorvoGameServiceComponent.h"
#include "ui/Screen.h"

using namespace engine;

/// Offers the languages before anything is downloaded. This edition starts in its own language, so its boot skips this scene.
class KorvoSceneLanguage : public KorvoSceneBase {
protected:
    void startScene() override;

private:
    void showLanguages();
};

namespace {

const SceneClass<KorvoSceneLanguage> sceneClass(KorvoSceneController::LanguageChoice);

}  // namespace

void KorvoSceneLanguage::startScene()
{
    then([] { LanguageManager::getInstance()->initializeLanguage(); });
    thenAwait([this] { showLanguages(); });
    thenAwait<KorvoGameServiceComponent>();
    thenChangeTo(KorvoSceneController::Download);
}

void KorvoSceneLanguage::showLanguages()
{
    constexpr Vec2 kFirstButton{-165, 260};
    constexpr Size kStep{330, -96};

    Scenery::addBackdrop(this);
    auto* page = ui::addBox(this, getContentSize());
    ui::addText(page, bootText("CDN_0006"), {.size = 38, .color = Color{255, 219, 150}, .at = ui::at(UIPoint::Center, {0, 390})});

    for (int number = 0; number < LanguageManager::LanguageCount; ++number) {
        const auto language = LanguageManager::LanguageType(number);
        const Vec2 place = kFirstButton + Vec2{kStep.width * float(number % 2), kStep.height * float(number / 2)};
        const auto choose = [this, page, language] {
            LanguageManager::getInstance()->setLanguage(language);
            page->remove();
            nextStep();
        };
        ui::addButton(page,
                      {.look = ButtonLook::Yellow + ButtonLook::Wide,
                       .caption = LanguageManager::getInstance()->getStrNameCDN(language),
                       .at = ui::at(UIPoint::Center, place),
                       .name = "btn_language_" + LanguageManager::getInstance()->getStrLocale(language)},
                      choose);
    }
}
