#pragma once

#include "engine/scene/Touch.h"

#include <vector>

namespace engine {

/// Passes touches to their listeners and keeps the claims. Only for this folder.
class TouchDispatcher {
public:
    static void began(int id, Vec2 point);
    static void moved(int id, Vec2 point);
    static void ended(int id, Vec2 point);
    static void cancel(int id);
    static void cancelAll();
    static void cancelWithin(const Node* node);  ///< the claims of that node and everything below it
    static void forgetAll();                     ///< without calling the listeners

    static void attach(TouchListener* listener, Node* node, int priority);
    static void stop(TouchListener* listener);
    static std::vector<TouchListener*> listenersOfNodes(Vec2 point);  ///< topmost first

private:
    static void collect(const Node& node, Vec2 point, std::vector<TouchListener*>& found);
    static std::vector<TouchListener*> listenersAt(Vec2 point);
    static bool isListening(const TouchListener& listener);
};

}  // namespace engine
