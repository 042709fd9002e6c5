#pragma once

#include "scenes/KorvoSceneBase.h"

/// Lies between two play scenes, behind the closed curtain: what the old one has loaded goes before the new one loads.
class KorvoSceneLoading : public KorvoSceneBase {
public:
    static engine::ValueMap leadTo(SceneType type, engine::ValueMap data);  ///< its data, for a way to that scene

protected:
    void startScene() override;
};
