#include "battle/characters/actions/Shakes.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

using namespace engine;

namespace {

// Between the plane and its grid of triangles.
constexpr float kSkew = 0.3660254f;
constexpr float kUnskew = 0.21132487f;

constexpr Vec2 kGradients[] = {{1, 1}, {-1, 1}, {1, -1}, {-1, -1}, {1, 0}, {-1, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {0, 1}, {0, -1}};

/// Always the same shuffle of 0 to 255.
int shuffled(int index)
{
    static const auto table = [] {
        std::array<int, 256> numbers;
        std::iota(numbers.begin(), numbers.end(), 0);
        Random random(151);
        for (int last = 255; last > 0; --last) std::swap(numbers[last], numbers[random.integer(0, last)]);
        return numbers;
    }();
    return table[index & 255];
}

}  // namespace

bool Shake::init(float seconds, Vec2 strength)
{
    strength_ = strength;
    return TimedAction::init(seconds);
}

void Shake::startWithTarget(Node* target)
{
    TimedAction::startWithTarget(target);
    start_ = target->getPosition();
}

void Shake::update(float progress)
{
    const Vec2 jitter{strength_.x * sharedRandom().real(-1, 1), strength_.y * sharedRandom().real(-1, 1)};
    target_->setPosition(start_ + jitter * progress);
}

void Shake::stop() { target_->setPosition(start_); }

bool NoiseShake::init(float seconds, float speed, float strength)
{
    speed_ = speed;
    strength_ = strength;
    return TimedAction::init(seconds);
}

void NoiseShake::startWithTarget(Node* target)
{
    TimedAction::startWithTarget(target);
    offset_ = sharedRandom().real(-1000, 1000);
}

void NoiseShake::update(float progress)
{
    const float fade = std::clamp(2 - 2 * progress, 0.f, 1.f);
    const float u = speed_ * progress + offset_;
    const float v = u + 1000;
    target_->setExtraTransform(Affine::translation(Vec2{noise(u, v), noise(v, u)} * (fade * strength_)));
}

float NoiseShake::noise(float x, float y)
{
    const float skew = (x + y) * kSkew;
    const int column = int(std::floor(x + skew));
    const int row = int(std::floor(y + skew));
    const auto from = [=](int i, int j) { return Vec2{x - float(i) + float(i + j) * kUnskew, y - float(j) + float(i + j) * kUnskew}; };
    const auto share = [&](int i, int j) {
        const Vec2 way = from(i, j);
        const float nearness = std::max(0.5f - way.dot(way), 0.f);
        return nearness * nearness * nearness * nearness * way.dot(kGradients[shuffled(i + shuffled(j)) % 12]);
    };
    const bool isLower = from(column, row).x > from(column, row).y;
    return 70 * (share(column, row) + share(column + isLower, row + !isLower) + share(column + 1, row + 1));
}
