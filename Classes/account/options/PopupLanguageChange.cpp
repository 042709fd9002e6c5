/*
 * Shows a button for each language and, once the choice is confirmed, sets the language and
 * restarts the stage. A tap opens a notice with two buttons, and running_ blocks further taps
 * until that notice has gone.
 */
#include "account/options/PopupLanguageChange.h"

#include "app/FinderLocaleManager.h"
#include "battle/stage/PlayMode.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupLanguageChange> popupClass("PopupLanguageChange");

}  // namespace

void PopupLanguageChange::createUI()
{
    // Comes first, because setRunning(), the title and the plates all depend on it.
    onStage_ = PlayMode::getModeType() == ModeType::Stage;
    setRunning(false);
    reloadBasicPopupUI(onStage_ ? text("ui_0094") : FinderLocaleManager::getInstance()->getStringCDN("CDN_0006"));

    std::vector<CustomUI*> plates;
    for (int id = 0; id < LanguageManager::LanguageCount; ++id) plates.push_back(createLanguageSlot(LanguageManager::LanguageType(id)));
    layOut(plates);
}

CustomUI* PopupLanguageChange::createLanguageSlot(LanguageManager::LanguageType language)
{
    const auto* languages = LanguageManager::getInstance();
    // Outside a stage no plate counts as current, so the language in use can be picked there too.
    const bool current = onStage_ && language == languages->getLanguage();
    auto* plate = createPlate("btn_" + languages->getStrLocale(language), languages->getStrName(language), current);
    if (!current) plate->addScrollTouchEventListener([this, language] { showNotiPopup(language); });
    return plate;
}

void PopupLanguageChange::setRunning(bool running)
{
    running_ = running;
    enabledBackgroundEvent(onStage_ && !running);
}

void PopupLanguageChange::showNotiPopup(LanguageManager::LanguageType language)
{
    if (running_) return;
    setRunning(true);
    auto* notice = PopupCreator::createBasicNoticePopup(2, text("ui_0094"), text("ui_0080_12"));
    notice->enabledBackgroundEvent(false);
    // Tied to the notice's exit and not to its left button, so running_ is cleared however the
    // notice closes.
    notice->onExitEvent(ifAlive(this, [this] { setRunning(false); }));
    notice->onButton(ButtonPoint::Left, [notice] { notice->closePopup(); });
    notice->onButton(ButtonPoint::Right, [language] {
        LanguageManager::getInstance()->setLanguage(language);
        restartStage();
    });
}

void PopupLanguageChange::restartStage()
{
    // The code is ignored: the language is already set, so the scene has to be rebuilt either way.
    PlayMode::endPlayStage(
        ui::always(ui::waitFor(nullptr, [](int) { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); })));
}
