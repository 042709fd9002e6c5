#pragma once

#include "engine/core/Pending.h"
#include "foundation/UIComponentBase.h"

/// Base of what runs the fight of a play scene.
class UIBattleComponent : public UIComponentBase {
public:
    virtual void initUI() {}                                                             ///< sets the field, before the curtain opens
    void start() { PENDING("play timer, score, and the release of the scene's hold"); }  ///< when the curtain is open
};
