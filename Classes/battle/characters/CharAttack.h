#pragma once

class CharPlay;
namespace engine {
struct SkeletonEvent;
}

/// A character's normal attack. Its interval is counted from the end of the last one.
class CharAttack {
public:
    explicit CharAttack(CharPlay& owner) : owner_(owner) {}

    void timeUpdate(float seconds);
    bool isAction();  ///< starts an attack if it is due and the target in range
    void onAnimEvent(const engine::SkeletonEvent& event);
    void endAttack() { inAction_ = false; }

    void arm() { timer_ = kLongDue; }  ///< makes the next one due at once
    void reset();

private:
    static constexpr float kLongDue = 999999;

    CharPlay& owner_;
    bool inAction_ = false;
    float timer_ = kLongDue;
};
