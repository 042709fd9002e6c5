#pragma once

#include "engine/action/NodeActions.h"

namespace engine {

/// Steps all actions, in the order in which they were started.
class ActionRunner {
public:
    static void advance(float seconds);
    static void beginNew(float spent);  ///< the first step, at time 0, of all new actions whose node is on the scene

private:
    friend class Node;
    using Run = NodeActions::Run;

    static void add(Node* node, Action* action, int tag);
    static void step(Run& run, float seconds);
    static void end(Run& run);
};

}  // namespace engine
