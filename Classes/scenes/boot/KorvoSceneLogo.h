#pragma once

#include "scenes/KorvoSceneBase.h"

/// The first scene: shows the logo while the server says whether this version may play.
class KorvoSceneLogo : public KorvoSceneBase {
protected:
    void startScene() override;
};
