#pragma once

namespace engine {

class Component;
class Node;

/// The steps of Director::runFrame(). Each is defined in the folder that it belongs to.
namespace frame {

// In their order. "spent" is the duration of the frame so far.
void runCalls();                                ///< posted, then delayed ones
void runActions(float seconds);                 ///< engine/action/
void runUpdates(float seconds);                 ///< scene, overlay, nodes and components, timers
void runSkeletons(float seconds, float spent);  ///< engine/skeleton/
void beginActions(float spent);                 ///< engine/action/: the first step of new ones
void arrangeLists();                            ///< engine/ui/
void draw();                                    ///< engine/graphics/

// The rest is only for this folder.
void beginCalls();  ///< delayed calls that are added from now on wait for the next frame
void endCalls();    ///< the game ends: drops all waiting calls and reports

void startUpdates(Node* node, Component* component);  ///< one of them is null
void stopUpdates(const Node* node, const Component* component);

void openConsole(int port);  ///< 0 means any free port
int getConsolePort();        ///< 0 without a console
void readConsole();
void closeConsole();

}  // namespace frame
}  // namespace engine
