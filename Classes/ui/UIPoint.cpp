/*
 * Turns a named point into an anchor for the child and a fraction of the parent's size, and places
 * the child by the two. The table is indexed by ePoint, so its rows must keep the order of the
 * enum's values. The setPoint overloads end in the one that takes a size and a fraction, which
 * moves only a child that has a parent. The setPosition overloads don't ask for a parent and leave
 * the anchor alone.
 */
#include "ui/UIPoint.h"

#include "engine/scene/Node.h"

using engine::Node;
using engine::Size;
using engine::Vec2;

namespace {

// Both are fractions counted from the bottom left corner, with (1, 1) at the top right.
struct Points {
    Vec2 anchor;
    Vec2 parent;
};

// clang-format off
constexpr Points kPoints[] = {
    // child's anchor  parent's point
    {{0,    0},    {0,    0}},      // None
    {{0.5f, 0.5f}, {0.5f, 0.5f}},   // Center
    {{0,    0.5f}, {0,    0.5f}},   // Left
    {{1,    0.5f}, {1,    0.5f}},   // Right
    {{0.5f, 0.5f}, {0,    0.5f}},   // OnLeft
    {{0.5f, 0.5f}, {1,    0.5f}},   // OnRight
    {{0.5f, 1},    {0.5f, 1}},      // TopCenter
    {{0,    1},    {0,    1}},      // TopLeft
    {{1,    1},    {1,    1}},      // TopRight
    {{0.5f, 1},    {0,    1}},      // UnderTopLeft
    {{0.5f, 1},    {1,    1}},      // UnderTopRight
    {{0.5f, 0.5f}, {0.5f, 1}},      // OnTop
    {{0.5f, 0.5f}, {0,    1}},      // OnTopLeft
    {{0.5f, 0.5f}, {1,    1}},      // OnTopRight
    {{0.5f, 0},    {0.5f, 0}},      // BottomCenter
    {{0,    0},    {0,    0}},      // BottomLeft
    {{1,    0},    {1,    0}},      // BottomRight
    {{0.5f, 0},    {0,    0}},      // OverBottomLeft
    {{0.5f, 0},    {1,    0}},      // OverBottomRight
    {{0.5f, 0.5f}, {0.5f, 0}},      // OnBottom
    {{0.5f, 0.5f}, {0,    0}},      // OnBottomLeft
    {{0.5f, 0.5f}, {1,    0}},      // OnBottomRight
};
// clang-format on

bool isPoint(UIPoint::ePoint point) { return point >= UIPoint::Center && point <= UIPoint::OnBottomRight; }

Vec2 shareOf(Size size, Vec2 fraction) { return {size.width * fraction.x, size.height * fraction.y}; }

}  // namespace

// None and values outside the enum read row 0, so the index stays within the table.
Vec2 UIPoint::getAnchor(ePoint point) { return kPoints[isPoint(point) ? point : None].anchor; }

Vec2 UIPoint::getParentPoint(ePoint point) { return kPoints[isPoint(point) ? point : None].parent; }

void UIPoint::setPoint(Node* parent, Node* child, ePoint point, Vec2 offset, Vec2 pixels)
{
    if (!parent || !child) return;
    setPoint(parent->getContentSize(), child, point, offset);
    // Added to the position that the fraction gave, so this part doesn't grow with the parent.
    if (pixels != Vec2{}) child->setPosition(child->getPosition() + pixels);
}

void UIPoint::setPoint(Size parent, Node* child, ePoint point, Vec2 offset)
{
    if (!child || !isPoint(point)) return;
    child->setAnchorPoint(getAnchor(point));
    // TopRight with an offset of (-0.1, -0.1) in a parent of 720 x 1280 gives the fraction (0.9,
    // 0.9), which is the position (648, 1152).
    setPoint(parent, child, getParentPoint(point) + offset);
}

void UIPoint::setPoint(Node* parent, Node* child, Vec2 fraction)
{
    if (parent) setPoint(parent->getContentSize(), child, fraction);
}

void UIPoint::setPoint(Size parent, Node* child, Vec2 fraction)
{
    if (child && child->getParent()) child->setPosition(shareOf(parent, fraction));
}

void UIPoint::setPosition(Node* parent, Node* child, Vec2 fraction, Vec2 pixels)
{
    if (parent) setPosition(child, shareOf(parent->getContentSize(), fraction), pixels);
}

void UIPoint::setPosition(Node* node, Vec2 position, Vec2 offset)
{
    if (node) node->setPosition(position + offset);
}
