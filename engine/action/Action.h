#pragma once

#include "engine/core/Object.h"

#include <optional>

namespace engine {

class Node;

/// Something that happens to a node over time. It is started with node->runAction().
class Action : public Object {
public:
    virtual void startWithTarget(Node* target) { target_ = target; }
    virtual void step(float seconds) = 0;
    virtual bool isDone() const { return false; }
    virtual void stop() {}  ///< exactly once after every start; the node is still complete
    virtual Action* clone() const { return nullptr; }
    virtual Action* reverse() const { return nullptr; }

    Node* getTarget() const { return target_; }

protected:
    Node* target_ = nullptr;

private:
    friend class ActionRunner;
    friend class Composition;
    friend class TimedAction;

    /// When an action inside a composition ends. With a curve, its time may go beyond its length and come back.
    enum class End { InTime, NotYet, Now };

    virtual double getLength() const;                          ///< infinite, unless it has a duration
    virtual std::optional<double> seek(double time, End end);  ///< to a time since its start; at the end, returns its length
    Action* take();                                            ///< returns this, or a clone if it is in use
    void begin(Node* target);
    void finish();

    double reached_ = 0;
    unsigned stops_ = 0;  // lets a running step notice that one of its calls has stopped it
    bool taken_ = false;
    bool running_ = false;
};

/// An action with a duration. Its first update() gets 0, and its last one exactly 1.
class TimedAction : public Action {
public:
    bool init(float duration);

    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override;
    virtual void update(float progress) = 0;

    float getDuration() const { return float(duration_); }
    float getElapsed() const { return float(elapsed_); }
    void setElapsed(float elapsed) { elapsed_ = elapsed; }

private:
    friend class Composition;

    double getLength() const override { return duration_; }
    std::optional<double> seek(double time, End end) override;
    bool isOver(double time, End end) const;

    double duration_ = 0;
    double elapsed_ = 0;
    bool begun_ = false;
};

}  // namespace engine
