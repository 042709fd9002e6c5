#include "scenes/boot/KorvoLoadGameData.h"

#include "app/AudioManager.h"
#include "data/DataHelper.h"
#include "data/WorkingCopy.h"
#include "scenes/KorvoSceneController.h"
#include "scenes/SceneNotice.h"

void KorvoLoadGameData::onAdd()
{
    if (!DB::prepareWorkingCopy()) {
        SceneNotice::show(getOwner(), bootText("boot_notice"), bootText("boot_game_data"), {SceneNotice::quit()});
        return;
    }
    if (!DB::DataHelper::getInstance()->initialize()) return KorvoSceneController::closeApp();
    AudioManager::getInstance()->preload(nullptr);
    end();
}
