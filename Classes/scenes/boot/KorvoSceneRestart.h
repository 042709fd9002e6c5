#pragma once

#include "scenes/KorvoSceneBase.h"

/// Forgets the player and the tables, and goes back to the title screen.
class KorvoSceneRestart : public KorvoSceneBase {
public:
    static constexpr const char* kFromLogo = "FromLogo";  ///< in the scene's data: back to the very start, so that new content is fetched

protected:
    void startScene() override;
};
