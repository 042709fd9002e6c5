#pragma once

#include "engine/core/Geometry.h"

/// The corners, edges and centre of the visible area, in points.
class VisibleRect {
public:
    static engine::Rect getVisibleRect();

    static engine::Vec2 center() { return at(0.5f, 0.5f); }
    static engine::Vec2 left() { return at(0, 0.5f); }
    static engine::Vec2 right() { return at(1, 0.5f); }
    static engine::Vec2 top() { return at(0.5f, 1); }
    static engine::Vec2 bottom() { return at(0.5f, 0); }
    static engine::Vec2 leftTop() { return at(0, 1); }
    static engine::Vec2 rightTop() { return at(1, 1); }
    static engine::Vec2 leftBottom() { return at(0, 0); }
    static engine::Vec2 rightBottom() { return at(1, 0); }

    static float width() { return rightTop().x; }   ///< the right edge's position
    static float height() { return rightTop().y; }  ///< the top edge's position

private:
    static engine::Vec2 at(float acrossShare, float upShare);
};
