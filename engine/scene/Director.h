#pragma once

#include "engine/core/Callback.h"

namespace engine {

class Node;
class Scene;

/// Runs frames, shows and changes scenes, ends the program.
class Director {
public:
    static void run();                             ///< frames until the end
    static bool tick();                            ///< one frame for a host with a loop of its own; false at the end
    static void step(double seconds);              ///< moves the hand-driven clock and runs one frame of that length

    static void changeScene(Scene* scene);         ///< at the start of the next frame; the last request wins
    static Scene* getScene();                      ///< null before the first one
    static void setOverlay(Node* node);            ///< one node above every scene, kept across changes
    static Node* getOverlay();

    static void end();
    static bool isEnding();                        ///< from here on nothing is delivered any more

    static void setFrameInterval(double seconds);
    static double getFrameInterval();
    static void stopFrames();
    static void startFrames();
    static void showStats(bool on);
    static void openConsole(int port);             ///< text lines from this computer only: tree, stats, end

    // Steps of the frame that the floors above fill in. "spent" is how long the frame has lasted so far.
    static void onActions(Callback<void(float seconds)> step);
    static void onSkeletons(Callback<void(float seconds, float spent)> step);
    static void onBeginActions(Callback<void(float spent)> step);   ///< right before drawing, also without any
    static void onDraw(Callback<void()> step);
};

}  // namespace engine
