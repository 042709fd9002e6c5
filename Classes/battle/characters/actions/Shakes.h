#pragma once

#include "engine/action/Action.h"
#include "engine/core/Geometry.h"

/// Shakes a node with growing strength, and returns it to its position at the end. Nothing here uses it yet.
class Shake : public engine::TimedAction {
public:
    static Shake* create(float seconds, float strength) { return createWithStrength(seconds, strength, strength); }
    static Shake* createWithStrength(float seconds, float x, float y) { return engine::make<Shake>(seconds, engine::Vec2{x, y}); }
    bool init(float seconds, engine::Vec2 strength);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override;
    void stop() override;
    Action* clone() const override { return createWithStrength(getDuration(), strength_.x, strength_.y); }

private:
    engine::Vec2 strength_;
    engine::Vec2 start_;
};

/// A smooth shake that fades out in its second half. It is added to the node's position, so the node may move at the same time.
/// Nothing here uses it yet.
class NoiseShake : public engine::TimedAction {
public:
    static NoiseShake* create(float seconds, float speed, float strength) { return engine::make<NoiseShake>(seconds, speed, strength); }
    bool init(float seconds, float speed, float strength);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override;
    Action* clone() const override { return create(getDuration(), speed_, strength_); }

    static float noise(float x, float y);  ///< simplex noise, within -1 to 1

private:
    float speed_ = 0;
    float strength_ = 0;
    float offset_ = 0;
};
