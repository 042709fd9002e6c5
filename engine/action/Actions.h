#pragma once

#include "engine/action/Action.h"
#include "engine/action/Easing.h"
#include "engine/core/Callback.h"
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <vector>

/// The ready-made actions. Durations are in seconds and come first.
namespace engine {

Action* moveTo(float seconds, Vec2 position);
Action* moveBy(float seconds, Vec2 delta);
Action* placeAt(Vec2 position);
Action* jumpBy(float seconds, Vec2 delta, float height, int hops);
Action* scaleTo(float seconds, float both);
Action* scaleTo(float seconds, float x, float y);
Action* scaleBy(float seconds, float both);
Action* scaleBy(float seconds, float x, float y);
Action* rotateTo(float seconds, float degrees);
Action* rotateBy(float seconds, float degrees);
Action* fadeTo(float seconds, int opacity);
Action* fadeIn(float seconds);
Action* fadeOut(float seconds);
Action* tintTo(float seconds, Color color);
Action* blink(float seconds, int times);

Action* show();
Action* hide();
Action* removeSelf();
Action* call(Callback<void()> f);
Action* wait(float seconds);

Action* sequence(std::vector<Action*> steps);  ///< one after the other; null steps are left out
Action* together(std::vector<Action*> parts);  ///< at the same time; ends with the longest
Action* repeat(int times, Action* action);
Action* repeatForever(Action* action);
Action* ease(Easing easing, Action* action);

}  // namespace engine
