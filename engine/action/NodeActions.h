#pragma once

#include "engine/action/Action.h"

#include <memory>
#include <vector>

namespace engine {

/// What this floor keeps on a node that has ever had an action.
struct NodeActions {
    /// One action that was given to runAction().
    struct Run {
        Hold<Action> action;  ///< null once it has ended
        Node* node = nullptr;
        int tag = -1;
        bool begun = false;
        float spent = 0;  ///< of the frame in which it began: taken off its first time
    };

    /// A number that several steps change at once. Kept more finely than the node keeps it, so that shakes add up to nothing.
    class Number {
    public:
        double read(float onNode) const { return onNode == float(fine_) ? fine_ : onNode; }
        float write(double value) { return float(fine_ = value); }

    private:
        double fine_ = 0;
    };

    enum Property { Position, Scale, Rotation, Opacity, Tint, PropertyCount };

    std::vector<std::shared_ptr<Run>> runs;  ///< oldest first
    unsigned leader[PropertyCount] = {};     ///< of the steps that lead to a value, the one that began last
    Number x, y, scaleX, scaleY, rotation;
    double movedX = 0, movedY = 0;  ///< all that relative moves have added
};

}  // namespace engine
