#pragma once

#include "scenes/KorvoSceneBase.h"

/// Fetches all that the server knows of the player, under a progress bar.
class KorvoSceneInitialize : public KorvoSceneBase {
protected:
    void startScene() override;
};
