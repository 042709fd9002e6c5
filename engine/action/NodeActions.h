#pragma once

#include "engine/action/Action.h"

#include <memory>
#include <vector>

namespace engine {

/// The data of a node that has had actions.
struct NodeActions {
    /// An action that was passed to runAction().
    struct Run {
        Hold<Action> action;  ///< null once it has ended
        Node* node = nullptr;
        int tag = -1;
        bool begun = false;
        float spent = 0;  ///< how much of the frame was over when it began; subtracted from its first time
    };

    /// A number that several steps change at once. It is more precise than the node's own, so that shakes add up to 0.
    class Number {
    public:
        double read(float onNode) const { return onNode == float(fine_) ? fine_ : onNode; }
        float write(double value) { return float(fine_ = value); }

    private:
        double fine_ = 0;
    };

    enum Property { Position, Scale, Rotation, Opacity, Tint, PropertyCount };

    std::vector<std::shared_ptr<Run>> runs;  ///< oldest first
    unsigned leader[PropertyCount] = {};     ///< the latest of the steps that change the property to a given value
    Number x, y, scaleX, scaleY, rotation;
    double movedX = 0, movedY = 0;  ///< the sum of all relative moves
};

}  // namespace engine
