#pragma once

#include "scenes/KorvoSceneBase.h"

/// Offers the languages before anything is downloaded. This edition starts in its own, so its boot does not come here.
class KorvoSceneLanguage : public KorvoSceneBase {
protected:
    void startScene() override;

private:
    void showLanguages();
};
