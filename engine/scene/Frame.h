#pragma once

namespace engine {

class Component;
class Node;

/// What Director::runFrame() is made of. Each step is defined in the folder that it belongs to.
namespace frame {

// The steps, in their order. "spent" is how long the frame has lasted so far.
void runCalls();                                ///< posted, then delayed ones
void runActions(float seconds);                 ///< engine/action/
void runUpdates(float seconds);                 ///< scene, overlay, nodes and components, timers
void runSkeletons(float seconds, float spent);  ///< engine/skeleton/
void beginActions(float spent);                 ///< engine/action/: the first step of new ones
void arrangeLists();                            ///< engine/ui/
void draw();                                    ///< engine/graphics/

// The rest is for this folder only.
void beginCalls();  ///< delayed calls asked for from here on wait for the next frame
void endCalls();    ///< the game ends: nobody hears of what still waits or works

void startUpdates(Node* node, Component* component);  ///< one of the two is null
void stopUpdates(const Node* node, const Component* component);

void openConsole(int port);  ///< 0 takes a free one
int getConsolePort();        ///< 0 without a console
void readConsole();
void closeConsole();

}  // namespace frame
}  // namespace engine
