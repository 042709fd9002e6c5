#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>

namespace engine {
class Node;
}

/// How everything in the game is placed: one call sets a child's anchor and puts it on a point of its parent.
/// Offsets are fractions of the parent's size, pixels are points. A missing node does nothing.
class UIPoint {
public:
    /// Plain names are inside the parent. "On" puts the child's centre on the parent's edge or corner; "Under" and "Over" put the middle of
    /// the child's top or bottom edge on the corner.
    enum ePoint : std::int16_t {
        None = 0,  ///< places nothing
        Center = 1,
        Left = 2,
        Right = 3,
        OnLeft = 4,
        OnRight = 5,
        TopCenter = 6,
        TopLeft = 7,
        TopRight = 8,
        UnderTopLeft = 9,
        UnderTopRight = 10,
        OnTop = 11,
        OnTopLeft = 12,
        OnTopRight = 13,
        BottomCenter = 14,
        BottomLeft = 15,
        BottomRight = 16,
        OverBottomLeft = 17,
        OverBottomRight = 18,
        OnBottom = 19,
        OnBottomLeft = 20,
        OnBottomRight = 21,
    };

    /// The part of a menu button that a placement is meant for.
    enum class UIType : std::int16_t { Label = 1, Icon = 2 };

    static constexpr engine::Vec2 VecZERO{0, 0.00001f};  ///< no visible offset, for callers where (0, 0) means "keep"

    /// The position changes only if the child has a parent.
    static void setPoint(engine::Node* parent, engine::Node* child, ePoint point, engine::Vec2 offset = {}, engine::Vec2 pixels = {});
    static void setPoint(engine::Size parent, engine::Node* child, ePoint point, engine::Vec2 offset = {});
    static void setPoint(engine::Node* parent, engine::Node* child, engine::Vec2 fraction);  ///< leaves the anchor as it is
    static void setPoint(engine::Size parent, engine::Node* child, engine::Vec2 fraction);

    static void setPosition(engine::Node* parent, engine::Node* child, engine::Vec2 fraction, engine::Vec2 pixels = {});
    static void setPosition(engine::Node* node, engine::Vec2 position, engine::Vec2 offset = {});

    static engine::Vec2 getAnchor(ePoint point);       ///< in fractions of the child's size
    static engine::Vec2 getParentPoint(ePoint point);  ///< in fractions of the parent's size
};
