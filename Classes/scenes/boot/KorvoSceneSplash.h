#pragma once

#include "scenes/KorvoSceneBase.h"

/// The title screen: terms, login, and then the game's own data.
class KorvoSceneSplash : public KorvoSceneBase {
protected:
    void startScene() override;
};
