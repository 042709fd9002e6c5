#pragma once

#include "scenes/KorvoSceneBase.h"

/// Brings the downloaded content up to date.
class KorvoSceneDownload : public KorvoSceneBase {
protected:
    void startScene() override;
};
