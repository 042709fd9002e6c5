#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Keys.h"

namespace engine {

/// The queue of touches, keys and life-cycle events: the window fills it, and so do tests.
/// Points are in the view's points.
class Input {
public:
    static void touchBegan(int finger, Vec2 point);
    static void touchMoved(int finger, Vec2 point);
    static void touchEnded(int finger, Vec2 point);
    static void touchCancelled(int finger);
    static void tap(Vec2 point, int finger = 0);  ///< began and ended
    static void wheel(Vec2 point, float down);    ///< the mouse's: shows what lies so many points further down
    static void key(Key key, bool pressed);
    static void background(Callback<void()> told = {});  ///< calls back when the game has been told, or never if it ends before
    static void foreground();
    static void quit();

    static void onWheel(void (*scroll)(Vec2 point, float down));  ///< for the floor of the widgets

private:
    friend class Director;
    static void deliver();  ///< what has come so far; while frames are stopped, touches and keys are dropped
    static void deliverUntilFramesRun();
    static void clear();
};

}  // namespace engine
