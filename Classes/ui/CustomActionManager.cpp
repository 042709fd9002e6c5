/*
 * Builds ready-made actions for moving, fading, scaling and tinting nodes. Nothing runs here: each
 * function returns an action for the caller to run on a node. Many begin with a step of zero
 * duration that sets the starting state, so the result doesn't depend on how the node looked
 * before.
 */
#include "ui/CustomActionManager.h"

#include "engine/action/Actions.h"

using namespace engine;

namespace {

// The third step is the negated sum of the first two, so the node ends where it began. For {5, -3}
// and {-3, 5} the sum is {2, 2} and the last move {-2, -2}; the whole takes 0.15 seconds.
Action* shake(Vec2 first, Vec2 second)
{
    constexpr float kStep = 0.05f;
    return sequence({moveBy(kStep, first), moveBy(kStep, second), moveBy(kStep, -(first + second))});
}

// Overshoots and settles: with target x = 100 and direction {1, 0} the node runs to 150, back to
// 80 and then to 100. The two corrections take half of the given seconds each, so the whole lasts
// twice that time. The direction should be a unit vector, as it is scaled by 50 and 20.
Action* slideIn(Vec2 target, Vec2 start, float seconds, Vec2 direction)
{
    return sequence({moveTo(0, start), show(), moveTo(seconds, target + direction * 50), moveTo(seconds / 2, target - direction * 20),
                     moveTo(seconds / 2, target)});
}

}  // namespace

Action* CustomActionManager::createMoveToAction(float seconds, Vec2 position) { return moveTo(seconds, position); }

Action* CustomActionManager::createMoveByAction(float seconds, Vec2 delta) { return moveBy(seconds, delta); }

Action* CustomActionManager::createScaleToAction(float seconds, float scale) { return scaleTo(seconds, scale); }

// Made transparent before it is shown, so that it doesn't flash at its old opacity.
Action* CustomActionManager::createFadeIn(float seconds) { return sequence({fadeOut(0), show(), fadeIn(seconds)}); }

// Ends transparent but not hidden, unlike an action that finishes with hide().
Action* CustomActionManager::createFadeOut(float seconds) { return sequence({fadeIn(0), show(), fadeOut(seconds)}); }

Action* CustomActionManager::createShowHAction(Vec2 target, Vec2 start, float seconds, bool leftwards)
{
    return slideIn(target, start, seconds, {leftwards ? -1.f : 1.f, 0});
}

Action* CustomActionManager::createShowVAction(Vec2 target, Vec2 start, float seconds, bool upwards)
{
    return slideIn(target, start, seconds, {0, upwards ? 1.f : -1.f});
}

Action* CustomActionManager::createHpBarMoveAction() { return shake({5, -3}, {-3, 5}); }

// Goes up 6, down 10 to 4 below the start, then up 4 again.
Action* CustomActionManager::createUpDownAction() { return shake({0, 6}, {0, -10}); }

Action* CustomActionManager::createLeftRightAction() { return shake({-6, 0}, {10, 0}); }

Action* CustomActionManager::createHpBarTintAction(Color color) { return sequence({tintTo(0, Color::white), tintTo(0.3f, color)}); }

Action* CustomActionManager::createTextGrayTintAction(float delay)
{
    return sequence({tintTo(0, Color::gray), engine::wait(delay), tintTo(0.5f, Color::white)});
}

Action* CustomActionManager::createBuilupBarAction(float delay) { return sequence({show(), engine::wait(delay), hide()}); }

Action* CustomActionManager::createScaleInOutAction(float seconds1, float scale1, float seconds2, float scale2, float startScale)
{
    // Only the second scaling is elastic; the first runs evenly from startScale to scale1.
    return sequence({scaleTo(0, startScale), scaleTo(seconds1, scale1), createEaseElasticInoutAction(scaleTo(seconds2, scale2))});
}

Action* CustomActionManager::createScaleByBigToResetAction(float seconds, float scale)
{
    return createEaseElasticInoutAction(sequence({scaleTo(0, scale), show(), scaleTo(seconds, 1)}));
}

Action* CustomActionManager::createEaseElasticInoutAction(Action* action) { return ease(elasticInOut(0.3f), action); }
