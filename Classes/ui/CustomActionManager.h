#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "foundation/Singleton.h"

namespace engine {
class Action;
}

/// The motions that the interface uses again and again. Each call gives a new action for the caller to run.
class CustomActionManager : public Singleton<CustomActionManager> {
public:
    using Action = engine::Action;

    static Action* createMoveToAction(float seconds, engine::Vec2 position);
    static Action* createMoveByAction(float seconds, engine::Vec2 delta);
    static Action* createScaleToAction(float seconds, float scale);
    static Action* createFadeIn(float seconds);   ///< starts invisible, whatever the node was
    static Action* createFadeOut(float seconds);  ///< starts fully visible

    // Slides that swing 50 points past the target and 20 back, in twice the given time.
    static Action* createShowHAction(engine::Vec2 target, engine::Vec2 start, float seconds, bool leftwards);
    static Action* createShowVAction(engine::Vec2 target, engine::Vec2 start, float seconds, bool upwards);

    // Shakes of 0.15 s that end where they began.
    static Action* createHpBarMoveAction();
    static Action* createUpDownAction();
    static Action* createLeftRightAction();

    static Action* createHpBarTintAction(engine::Color color);  ///< from white to the colour
    static Action* createTextGrayTintAction(float delay);       ///< grey for a while, then back to white
    static Action* createBuilupBarAction(float delay);          ///< shown for a while

    static Action* createScaleInOutAction(float seconds1, float scale1, float seconds2, float scale2, float startScale);
    static Action* createScaleByBigToResetAction(float seconds, float scale);
    static Action* createEaseElasticInoutAction(Action* action);
};
