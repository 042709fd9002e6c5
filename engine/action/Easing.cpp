/*
 * Supplies the curves for Easing as pairs of a plain function and one number. The lambdas capture
 * nothing, because Easing stores a function pointer; a period or rate travels as the second
 * argument. Easing answers for 0 and 1 itself, so a curve only has to come close there:
 * exponentialInOut() would begin at 2^-10 / 2, about 0.0005.
 */
#include "engine/action/Easing.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

float back(float t) { return t * t * (2.70158f * t - 1.70158f); }

float swing(float t, float period) { return std::sin((t - period / 4) * 2 * std::numbers::pi_v<float> / period); }

float periodOrDefault(float period) { return period > 0 ? period : 0.3f; }

}  // namespace

Easing backIn()
{
    return {[](float t, float) { return back(t); }, 0};
}

Easing backOut()
{
    return {[](float t, float) { return 1 - back(1 - t); }, 0};
}

Easing elasticOut(float period)
{
    return {[](float t, float p) { return std::exp2(-10 * t) * swing(t, p) + 1; }, periodOrDefault(period)};
}

Easing elasticInOut(float period)
{
    const auto curve = [](float t, float p) {
        const float u = 2 * t - 1;
        const float wave = std::exp2(-10 * std::abs(u)) * swing(u, p) / 2;
        // Both halves meet at 0.5: at u = 0, swing() is -1, so wave is -0.5.
        return u < 0 ? -wave : wave + 1;
    };
    return {curve, periodOrDefault(period)};
}

Easing exponentialInOut()
{
    const auto curve = [](float t, float) {
        const float u = 2 * t - 1;
        const float half = std::exp2(-10 * std::abs(u)) / 2;
        return u < 0 ? half : 1 - half;
    };
    return {curve, 0};
}

Easing out(float rate)
{
    return {[](float t, float r) { return std::pow(t, 1 / r); }, rate > 0 ? rate : 1};
}

}  // namespace engine
