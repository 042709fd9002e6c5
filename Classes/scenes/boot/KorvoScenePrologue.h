#pragma once

#include "scenes/KorvoSceneBase.h"

/// The beginning of the story, for a new player: two cut scenes.
class KorvoScenePrologue : public KorvoSceneBase {
public:
    static bool isDue();

protected:
    void startScene() override;

private:
    void thenShowCartoon(int contentId);
};

/// Between the prologue and the stage, behind the closed curtain.
class KorvoSceneTutorial : public KorvoSceneBase {
protected:
    void startScene() override;
};
