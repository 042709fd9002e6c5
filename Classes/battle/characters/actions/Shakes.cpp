/*
 * Shakes a node in two ways. Shake draws a fresh random offset at each update and writes the
 * node's position, counted from where it started, so other moves of the position are overwritten.
 * NoiseShake walks along smooth simplex noise and writes the extra transform, leaving the position
 * to others.
 */
#include "battle/characters/actions/Shakes.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// To and from the grid of triangles.
constexpr float kSkew = 0.3660254f;
// Undoes kSkew, as it equals kSkew / (1 + 2 * kSkew); the two must change together.
constexpr float kUnskew = 0.21132487f;

constexpr Vec2 kGradients[] = {{1, 1}, {-1, 1}, {1, -1}, {-1, -1}, {1, 0}, {-1, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {0, 1}, {0, -1}};

/// The standard permutation of 0 to 255 for this noise.
constexpr std::uint8_t kShuffled[] = {
    151, 160, 137, 91,  90,  15,  131, 13,  201, 95,  96,  53,  194, 233, 7,   225, 140, 36,  103, 30,  69,  142, 8,   99,  37,  240,
    21,  10,  23,  190, 6,   148, 247, 120, 234, 75,  0,   26,  197, 62,  94,  252, 219, 203, 117, 35,  11,  32,  57,  177, 33,  88,
    237, 149, 56,  87,  174, 20,  125, 136, 171, 168, 68,  175, 74,  165, 71,  134, 139, 48,  27,  166, 77,  146, 158, 231, 83,  111,
    229, 122, 60,  211, 133, 230, 220, 105, 92,  41,  55,  46,  245, 40,  244, 102, 143, 54,  65,  25,  63,  161, 1,   216, 80,  73,
    209, 76,  132, 187, 208, 89,  18,  169, 200, 196, 135, 130, 116, 188, 159, 86,  164, 100, 109, 198, 173, 186, 3,   64,  52,  217,
    226, 250, 124, 123, 5,   202, 38,  147, 118, 126, 255, 82,  85,  212, 207, 206, 59,  227, 47,  16,  58,  17,  182, 189, 28,  42,
    223, 183, 170, 213, 119, 248, 152, 2,   44,  154, 163, 70,  221, 153, 101, 155, 167, 43,  172, 9,   129, 22,  39,  253, 19,  98,
    108, 110, 79,  113, 224, 232, 178, 185, 112, 104, 218, 246, 97,  228, 251, 34,  242, 193, 238, 210, 144, 12,  191, 179, 162, 241,
    81,  51,  145, 235, 249, 14,  239, 107, 49,  192, 214, 31,  181, 199, 106, 157, 184, 84,  204, 176, 115, 121, 50,  45,  127, 4,
    150, 254, 138, 236, 205, 93,  222, 114, 67,  29,  24,  72,  243, 141, 128, 195, 78,  66,  215, 61,  156, 180,
};

// The mask wraps indices outside the table, negative ones too: -1 becomes 255.
int shuffled(int index) { return kShuffled[index & 255]; }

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
    // The jitter grows with progress: at 0.5, a strength of 10 moves the node by up to 5.
    target_->setPosition(start_ + jitter * progress);
}

// Puts the node back, since the jitter is at its widest towards the end.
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
    // Full strength up to the half, then a linear fade: 0.75 gives 0.5, and 1 gives 0, so the
    // transform ends at rest.
    const float fade = std::clamp(2 - 2 * progress, 0.f, 1.f);
    const float u = speed_ * progress + offset_;
    // The shift and the swapped arguments sample different places, so x and y don't move in step.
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
        // A corner farther away than the square root of 0.5 adds nothing, which keeps the sum
        // smooth across triangles.
        const float nearness = std::max(0.5f - way.dot(way), 0.f);
        return nearness * nearness * nearness * nearness * way.dot(kGradients[shuffled(i + shuffled(j)) % 12]);
    };
    // Each grid cell is split into two triangles. With offsets of 0.6 in x and 0.2 in y from the
    // first corner, the second is the neighbour in x; otherwise it is the one in y.
    const bool isLower = from(column, row).x > from(column, row).y;
    return 70 * (share(column, row) + share(column + isLower, row + !isLower) + share(column + 1, row + 1));
}
