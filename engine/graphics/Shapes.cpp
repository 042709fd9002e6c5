/*
 * Builds the triangles of three simple nodes: a filled rectangle, a convex polygon with a border,
 * and a picture that is revealed clockwise like a clock face. Polygons are filled through
 * addFan(), which needs their corners in order. The ring cuts its picture's rectangle with cut(),
 * which keeps that order, and then works out where each remaining corner lies in the texture.
 */
#include "engine/graphics/Shapes.h"

#include "engine/graphics/Renderer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

/// A convex polygon as a fan of triangles.
void addFan(Renderer& renderer, const Paint& paint, const std::vector<Vertex>& corners)
{
    std::vector<std::uint16_t> triangles;
    for (std::size_t i = 2; i < corners.size(); ++i)
        for (const std::size_t each : {std::size_t(0), i - 1, i}) triangles.push_back(std::uint16_t(each));
    renderer.add(paint, corners, triangles);
}

/// The part of a convex polygon where side(point) isn't negative.
template <class Side>
std::vector<Vec2> cut(const std::vector<Vec2>& polygon, Side side)
{
    std::vector<Vec2> kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vec2 here = polygon[i], next = polygon[(i + 1) % polygon.size()];
        const float a = side(here), b = side(next);
        if (a >= 0) kept.push_back(here);
        // An edge with 2 at one end and -1 at the other is cut two thirds along. Only one of the
        // two is negative here, so a - b is never 0.
        if ((a < 0) != (b < 0)) kept.push_back(here.mix(next, a / (a - b)));
    }
    return kept;
}

}  // namespace

Fill* Fill::create(Size size, Color color, int opacity) { return make<Fill>(size, color, opacity); }

bool Fill::init(Size size, Color color, int opacity)
{
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(size);
    setColor(color);
    setOpacity(opacity);
    return true;
}

void Fill::draw(Renderer& renderer) { renderer.add(paintWith(nullptr), {Vec2(), getContentSize()}); }

Shape* Shape::create(std::vector<Vec2> points, ColorF fill, float borderWidth, ColorF border)
{
    return make<Shape>(std::move(points), fill, borderWidth, border);
}

bool Shape::init(std::vector<Vec2> points, ColorF fill, float borderWidth, ColorF border)
{
    points_ = std::move(points);
    fill_ = fill;
    border_ = border;
    borderWidth_ = std::max(borderWidth, 0.f);
    // The border needs two corners for each point, and indices have 16 bits: the most that passes
    // is 32,766 points, with 65,532 corners.
    return points_.size() < 0xFFFF / 2;
}

Rect Shape::drawnBox() const
{
    if (points_.empty()) return {};
    Rect box(points_.front(), {});
    for (const Vec2 point : points_) box = box.merged({point, {}});
    // The border reaches half its width outwards along straight parts, but up to its full width at
    // sharp corners, as draw() keeps sharpness at 0.5 or more.
    return {box.x - borderWidth_, box.y - borderWidth_, box.width + 2 * borderWidth_, box.height + 2 * borderWidth_};
}

void Shape::draw(Renderer& renderer)
{
    const std::size_t count = points_.size();
    if (count < 3) return;
    std::vector<Vertex> corners;
    for (const Vec2 point : points_) corners.push_back({point, {}, Color(fill_)});
    addFan(renderer, paintWith(nullptr), corners);
    if (borderWidth_ == 0) return;

    // Each corner of the border is on the line that bisects the polygon's angle, half a width to either side.
    corners.clear();
    std::vector<std::uint16_t> triangles;
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 before = (points_[i] - points_[(i + count - 1) % count]).direction();
        const Vec2 after = (points_[(i + 1) % count] - points_[i]).direction();
        // The sum of both edges' normals. It points outwards for counter-clockwise points and
        // inwards for clockwise ones, which makes no difference, as the border gets a corner on
        // either side.
        const Vec2 outward = Vec2{before.y + after.y, -before.x - after.x}.direction();
        // The cosine between the bisector and an edge's normal. At a right angle it is 0.71, so a
        // border of 4 reaches 2.83 along the diagonal and stays 2 from each edge. The lower limit
        // cuts long spikes short.
        const float sharpness = std::max(outward.dot({before.y, -before.x}), 0.5f);
        const Vec2 reach = outward * (borderWidth_ / 2 / sharpness);
        corners.push_back({points_[i] + reach, {}, Color(border_)});
        corners.push_back({points_[i] - reach, {}, Color(border_)});
        const std::size_t a = 2 * i, b = 2 * ((i + 1) % count);
        for (const std::size_t each : {a, a + 1, b, b, a + 1, b + 1}) triangles.push_back(std::uint16_t(each));
    }
    renderer.add(paintWith(nullptr), corners, triangles);
}

Ring* Ring::create(std::string_view picture) { return make<Ring>(picture); }

bool Ring::init(std::string_view picture)
{
    setAnchorPoint({0.5f, 0.5f});
    setPicture(picture);
    return true;
}

void Ring::setPicture(std::string_view picture)
{
    picture_ = Pictures::find(picture);
    setContentSize(Pictures::getSize(picture));
}

// NaN fails the comparison and becomes 0.
void Ring::setPercent(float percent) { percent_ = percent > 0 ? std::min(percent, 100.f) : 0; }

void Ring::draw(Renderer& renderer)
{
    if (!picture_ || percent_ <= 0) return;
    const Size size = getContentSize(), full = picture_->getSize();
    const Rect texture = picture_->getTextureRect(), natural = picture_->getPlace();
    const Vec2 stretch{size.width / full.width, size.height / full.height};
    // The picture's place is counted from the top, but nodes count from the bottom: with a height
    // of 100 and no stretching, a part from 10 to 70 starts at y = 30.
    const Rect place{natural.x * stretch.x, size.height - natural.maxY() * stretch.y, natural.width * stretch.x,
                     natural.height * stretch.y};
    const Vec2 center{size.width / 2, size.height / 2};

    // The area is made of two half turns, one on each side of the vertical line; each is an intersection with a half plane.
    const float angle = percent_ / 100 * 2 * std::numbers::pi_v<float>;
    // Points to the top at 0 and turns clockwise: at 25 percent it is (1, 0), and passed() keeps
    // what lies above the centre.
    const Vec2 hand{std::sin(angle), std::cos(angle)};
    const auto passed = [=](Vec2 point) { return hand.x * (point.y - center.y) - hand.y * (point.x - center.x); };
    const std::vector<Vec2> whole{{place.x, place.y}, {place.maxX(), place.y}, {place.maxX(), place.maxY()}, {place.x, place.maxY()}};
    std::vector<Vec2> right = cut(whole, [=](Vec2 point) { return point.x - center.x; });
    std::vector<Vec2> left = cut(whole, [=](Vec2 point) { return center.x - point.x; });
    // At 25 percent the right half is cut to its upper part and the left one is empty. At 75
    // percent the right half is whole and the left one keeps its lower part.
    if (percent_ < 50) right = cut(right, passed);
    left = percent_ > 50 ? cut(left, passed) : std::vector<Vec2>();

    for (const auto& part : {right, left}) {
        std::vector<Vertex> corners;
        for (const Vec2 point : part) {
            const float across = (point.x - place.x) / place.width, down = (place.maxY() - point.y) / place.height;
            corners.push_back({point, {texture.x + across * texture.width, texture.y + down * texture.height}});
        }
        if (corners.size() > 2) addFan(renderer, paintWith(picture_->getTexture()), corners);
    }
}

}  // namespace engine
