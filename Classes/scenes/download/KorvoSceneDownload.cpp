#include "scenes/download/KorvoSceneDownload.h"

void KorvoSceneDownload::startScene() { thenChangeTo(KorvoSceneController::Splash); }
