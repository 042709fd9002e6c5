#pragma once

#include "scenes/KorvoSceneBase.h"

/// Forgets the player and the tables, and goes back to the title screen.
class KorvoSceneRestart : public KorvoSceneBase {
public:
    static constexpr const char* kFromLogo = "FromLogo";  ///< in the scene's data: back to the logo, so that new content is downloaded

protected:
    void startScene() override;
};
