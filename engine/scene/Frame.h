#pragma once

namespace engine {

class Component;
class Node;

/// The lists behind the steps of a frame. For this floor only.
namespace frame {

void beginCalls();  ///< delayed calls asked for from here on wait for the next frame
void runCalls();    ///< posted, then delayed ones
void endCalls();    ///< the game ends: nobody hears of what still waits or works

void startUpdates(Node* node, Component* component);  ///< one of the two is null
void stopUpdates(const Node* node, const Component* component);
void runUpdates(float seconds);  ///< scene, overlay, nodes and components, timers

void openConsole(int port);  ///< 0 takes a free one
int getConsolePort();        ///< 0 without a console
void readConsole();
void closeConsole();

}  // namespace frame
}  // namespace engine
