#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Keys.h"

namespace engine {

/// The queue of touches, keys and life-cycle events, which is filled by the window or by tests.
/// Coordinates are in the view's points.
class Input {
public:
    static void touchBegan(int finger, Vec2 point);
    static void touchMoved(int finger, Vec2 point);
    static void touchEnded(int finger, Vec2 point);
    static void touchCancelled(int finger);
    static void tap(Vec2 point, int finger = 0);  ///< began and ended
    static void wheel(Vec2 point, float down);    ///< the mouse wheel: scrolls down by so many points
    static void key(Key key, bool pressed);
    static void background(Callback<void()> told = {});  ///< calls back when the game has been notified; never, if it ends before that
    static void foreground();
    static void quit();

    static void onWheel(void (*scroll)(Vec2 point, float down));  ///< for the widgets in engine/ui

private:
    friend class Director;
    static bool isWaiting();
    static void deliver();  ///< delivers everything in the queue; while frames are stopped, touches and keys are dropped
    static void deliverUntilFramesRun();
    static void clear();
};

}  // namespace engine
