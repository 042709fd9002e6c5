/*
 * Does the plane geometry of points, rectangles and transforms. Rectangles are compared by their
 * edges, and mapping one through an Affine gives the upright box around its corners, so mapping it
 * back may give a larger one. Vectors are rotated through Affine::rotation, so both turn the same
 * way.
 */
#include "engine/core/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

// Angles and lengths are calculated in double precision and rounded once, so that all processors give the same floats.

double radians(double degrees) { return degrees * std::numbers::pi / 180; }
double degrees(double radians) { return radians * 180 / std::numbers::pi; }

float Vec2::length() const { return float(std::sqrt(double(x) * x + double(y) * y)); }
float Vec2::distance(Vec2 other) const { return (*this - other).length(); }

Vec2 Vec2::direction() const
{
    const double length = std::sqrt(double(x) * x + double(y) * y);
    // Dividing by a zero length would give NaN.
    if (length == 0) return {};
    return {float(x / length), float(y / length)};
}

Vec2 Vec2::rotated(float radians) const { return Affine::rotation(radians)(*this); }
Vec2 Vec2::mix(Vec2 other, float share) const { return *this * (1 - share) + other * share; }

bool Rect::contains(Vec2 point) const { return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY(); }

bool Rect::intersects(Rect other) const
{
    return minX() <= other.maxX() && other.minX() <= maxX() && minY() <= other.maxY() && other.minY() <= maxY();
}

Rect Rect::merged(Rect other) const
{
    // A rectangle of size 0 still counts: merging with Rect{} stretches the result to the origin.
    const float left = std::min(minX(), other.minX());
    const float bottom = std::min(minY(), other.minY());
    return {left, bottom, std::max(maxX(), other.maxX()) - left, std::max(maxY(), other.maxY()) - bottom};
}

Rect Rect::common(Rect other) const
{
    // Without this check, rectangles that lie apart would give a negative width or height.
    if (!intersects(other)) return {};
    const float left = std::max(minX(), other.minX());
    const float bottom = std::max(minY(), other.minY());
    return {left, bottom, std::min(maxX(), other.maxX()) - left, std::min(maxY(), other.maxY()) - bottom};
}

Rect Affine::operator()(Rect rect) const
{
    const Affine& map = *this;
    // A rotation can make any corner the outermost: a quarter turn takes a 2 × 1 rectangle at the
    // origin to x from -1 to 0 and y from 0 to 2.
    const Vec2 corners[] = {map(rect.origin()), map({rect.maxX(), rect.y}), map({rect.x, rect.maxY()}), map({rect.maxX(), rect.maxY()})};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Affine Affine::operator*(const Affine& inner) const
{
    // A translation by 10 times a scaling by 2 takes x = 3 to 16, not 26.
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
}

std::optional<Affine> Affine::inverse() const
{
    // The factor by which areas grow, negative for a mirroring. At 0, different points fall
    // together and can't be separated again.
    const double area = double(a) * d - double(b) * c;
    if (area == 0 || !std::isfinite(area)) return std::nullopt;
    // The last two undo the offset: scaling by 2 with tx = 10 has the inverse scale 0.5 and tx =
    // -20 / 4 = -5.
    return Affine{float(d / area),
                  float(-b / area),
                  float(-c / area),
                  float(a / area),
                  float((double(c) * ty - double(d) * tx) / area),
                  float((double(b) * tx - double(a) * ty) / area)};
}

Affine Affine::rotation(float radians)
{
    const float sine = float(std::sin(double(radians)));
    const float cosine = float(std::cos(double(radians)));
    return {cosine, sine, -sine, cosine, 0, 0};
}

}  // namespace engine
