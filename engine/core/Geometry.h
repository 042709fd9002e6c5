#pragma once

#include <optional>

namespace engine {

double radians(double degrees);
double degrees(double radians);

/// A point or direction; y points up. Comparisons are exact.
struct Vec2 {
    float x = 0;
    float y = 0;

    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    Vec2& operator*=(float factor) { return *this = *this * factor; }

    float length() const;
    float distance(Vec2 other) const;
    float dot(Vec2 other) const { return x * other.x + y * other.y; }
    Vec2 direction() const;                   ///< of length 1; zero for a zero vector
    Vec2 rotated(float radians) const;        ///< counter-clockwise around the origin
    Vec2 mix(Vec2 other, float share) const;  ///< this at 0, the other at 1
};

struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    bool operator==(const Vec3&) const = default;
    Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
};

struct Size {
    float width = 0;
    float height = 0;

    bool operator==(const Size&) const = default;
    Size operator+(Size other) const { return {width + other.width, height + other.height}; }
    Size operator-(Size other) const { return {width - other.width, height - other.height}; }
    Size operator*(float factor) const { return {width * factor, height * factor}; }
    Size operator/(float divisor) const { return {width / divisor, height / divisor}; }
};

struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    Rect() = default;
    Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    Rect(Vec2 origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}

    bool operator==(const Rect&) const = default;
    Vec2 origin() const { return {x, y}; }
    Size size() const { return {width, height}; }
    Vec2 center() const { return {x + width / 2, y + height / 2}; }
    float minX() const { return x; }
    float minY() const { return y; }
    float maxX() const { return x + width; }
    float maxY() const { return y + height; }

    bool contains(Vec2 point) const;    ///< all four edges included
    bool intersects(Rect other) const;  ///< touching edges count
    Rect merged(Rect other) const;      ///< the smallest rectangle around both
    Rect common(Rect other) const;      ///< the intersection; 0 × 0 if there is none
};

/// A 2D transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Affine&) const = default;
    Vec2 operator()(Vec2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    Rect operator()(Rect rect) const;             ///< the bounding rectangle of the mapped corners
    Affine operator*(const Affine& inner) const;  ///< first the inner one, then this
    std::optional<Affine> inverse() const;        ///< empty if a scale is 0

    static Affine translation(Vec2 offset) { return {1, 0, 0, 1, offset.x, offset.y}; }
    static Affine scaling(float x, float y) { return {x, 0, 0, y, 0, 0}; }
    static Affine rotation(float radians);  ///< counter-clockwise
};

}  // namespace engine
