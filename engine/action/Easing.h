#pragma once

namespace engine {

/// A curve that bends an action's progress. Every curve gives exactly 0 at 0 and exactly 1 at 1.
class Easing {
public:
    float operator()(float progress) const { return progress <= 0 ? 0 : progress >= 1 ? 1 : curve_(progress, parameter_); }

private:
    using Curve = float (*)(float progress, float parameter);
    Easing(Curve curve, float parameter) : curve_(curve), parameter_(parameter) {}
    friend Easing backIn();
    friend Easing backOut();
    friend Easing elasticOut(float period);
    friend Easing elasticInOut(float period);
    friend Easing exponentialInOut();
    friend Easing out(float rate);

    Curve curve_;
    float parameter_;
};

Easing backIn();
Easing backOut();
Easing elasticOut(float period = 0.3f);
Easing elasticInOut(float period = 0.3f);
Easing exponentialInOut();
Easing out(float rate);

}  // namespace engine
