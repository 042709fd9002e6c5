#pragma once

#include "engine/core/Object.h"

namespace engine {

class Node;

/// Something that happens to one node over time: what node->runAction() takes.
class Action : public Object {
public:
    virtual void startWithTarget(Node* target) { target_ = target; }
    virtual void step(float seconds) = 0;
    virtual bool isDone() const { return false; }
    virtual void stop() {}                             ///< exactly once after every start; the node is still whole
    virtual Action* clone() const { return nullptr; }
    virtual Action* reverse() const { return nullptr; }

    Node* getTarget() const { return target_; }

protected:
    Node* target_ = nullptr;
};

/// An action with a duration: update() gets 0 first and exactly 1 last.
class TimedAction : public Action {
public:
    bool init(float duration);

    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override;
    virtual void update(float progress) = 0;

    float getDuration() const { return duration_; }
    float getElapsed() const { return elapsed_; }
    void setElapsed(float elapsed) { elapsed_ = elapsed; }

private:
    float duration_ = 0;
    float elapsed_ = 0;
    bool begun_ = false;
};

}  // namespace engine
