#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

namespace engine {

class Node;
class TouchListener;

/// One finger, from its touch to its lifting. The left mouse button is a finger.
class Touch {
public:
    int getId() const { return id_; }
    Vec2 getStart() const { return start_; }
    Vec2 getPrevious() const { return previous_; }
    Vec2 getPosition() const { return position_; }
    Vec2 delta() const { return position_ - previous_; }

    /// Goes over the listeners of nodes that a new touch would meet there, topmost first; false ends the visit.
    static void visit(Vec2 point, const Callback<bool(TouchListener&)>& visitor);
    static bool isAnyDown();  ///< a finger is on the screen

private:
    friend class TouchDispatcher;

    int id_ = 0;
    Vec2 start_, previous_, position_;
};

/// Follows fingers. Every claim ends with exactly one ended or cancelled.
class TouchListener : public Object {
public:
    static TouchListener* create() { return make<TouchListener>(); }
    bool init() { return true; }

    Callback<bool(const Touch&)> began;  ///< whether it claims the touch
    Callback<void(const Touch&)> moved;
    Callback<void(const Touch&)> ended;
    Callback<void(const Touch&)> cancelled;
    bool swallows = false;  ///< a claim ends the round: nobody below hears of the touch

    void attach(Node* node);                               ///< asked in drawing order, topmost first
    void attach(int priority);                             ///< lives until stop()
    void stop();                                           ///< silent: claims end without a word
    void setEnabled(bool enabled) { enabled_ = enabled; }  ///< off: claims are cancelled at their next event
    bool isEnabled() const { return enabled_; }
    Node* getNode() const { return node_; }

private:
    friend class TouchDispatcher;

    Node* node_ = nullptr;
    int priority_ = 0;  // never 0 while it is attached by one
    bool enabled_ = true;
};

}  // namespace engine
