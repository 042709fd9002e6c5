#pragma once

#include "scenes/KorvoSceneBase.h"

/// Fetches all that the server knows of the player, under a progress bar.
class KorvoSceneInitialize : public KorvoSceneBase {
public:
    bool hasPlayer() const override { return hasPlayer_; }

protected:
    void startScene() override;

private:
    bool hasPlayer_ = false;
};
