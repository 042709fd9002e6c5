#pragma once

#include "scenes/KorvoSceneBase.h"

/// Where the game stands while it can't go on: maintenance, an old version, a lost session, a blocked account.
class KorvoSceneMaintenance : public KorvoSceneBase {
protected:
    void startScene() override;
};
