/*
 * Scrolls background pieces at their own ratios and wraps those that leave the screen. The strip
 * methods lay pieces end to end and give each the strip's whole length as its jump; every piece
 * ends up as a record in pieces_. updateWithVelocity() then moves pieces on from where they are,
 * while updateWithYPosition() sets their height afresh from where they were added, without
 * wrapping.
 */
#include "ui/widgets/ParallaxScrollNode.h"

#include "engine/scene/View.h"

#include <cmath>

using namespace engine;

namespace {

/// Moves along one axis: a piece that has left the screen in its direction of travel jumps back.
float advance(float position, float step, float extent, float screen, float jump)
{
    position += step;
    // The direction is tested too, so that a piece still waiting beyond the opposite edge isn't
    // thrown back. With position -95, step -10, extent 100 and jump 297, the piece reaches -105,
    // its far edge is at -5, and it returns at 192.
    if (step < 0 && position + extent < 0) return position + std::abs(jump);
    if (step > 0 && position > screen) return position - std::abs(jump);
    return position;
}

Vec2 scaledSize(const Node* node)
{
    return {node->getContentSize().width * node->getScaleX(), node->getContentSize().height * node->getScaleY()};
}

Vec2 byAxis(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }

}  // namespace

bool ParallaxScrollNode::init()
{
    if (!Layer::init()) return false;
    screen_ = View::getVisible().size();
    setAnchorPoint({0, 0});
    return true;
}

void ParallaxScrollNode::addInfiniteScrollXWithZ(int order, Vec2 ratio, Vec2 position, const Pieces& pieces)
{
    addInfiniteScrollWithObjects(pieces, order, ratio, position, {1, 0});
}

void ParallaxScrollNode::addInfiniteScrollYWithZ(int order, Vec2 ratio, Vec2 position, const Pieces& pieces)
{
    addInfiniteScrollWithObjects(pieces, order, ratio, position, {0, 1});
}

void ParallaxScrollNode::addInfiniteScrollWithObjects(const Pieces& pieces, int order, Vec2 ratio, Vec2 position, Vec2 direction,
                                                      Vec2 relVelocity, Vec2 spacing)
{
    Vec2 length;
    // The jump must be the sum of all advances, so it is complete before the first piece is added.
    // Three pieces 100 wide with spacing -1 stand at 0, 99 and 198 and jump by 297, right behind
    // the last.
    for (const auto* piece : pieces) length += scaledSize(piece) + byAxis(direction, spacing);
    for (auto* piece : pieces) {
        addChild(piece, order, ratio, position, length, relVelocity);
        position += byAxis(direction, scaledSize(piece) + spacing);
    }
}

void ParallaxScrollNode::addChild(Node* piece, int order, Vec2 ratio, Vec2 position, Vec2 scrollOffset, Vec2 relVelocity)
{
    // advance() takes the position for the lower left corner, so the anchor has to be there.
    piece->setAnchorPoint({0, 0});
    piece->setPosition(position);
    pieces_.push_back({piece, ratio, position, scrollOffset, relVelocity});
    addChild(piece, order);
}

void ParallaxScrollNode::removeChild(Node* piece)
{
    if (!piece || piece->getParent() != this) return;
    // The record holds the piece, and updates would go on moving it if the record stayed.
    std::erase_if(pieces_, [piece](const ParallaxScrollOffset& each) { return each.child == piece; });
    piece->remove();
}

void ParallaxScrollNode::updateWithVelocity(Vec2 velocity, float seconds)
{
    for (const auto& piece : pieces_) {
        // The ratio also scales the piece's own velocity: (-100 - 20) * 0.5 over 0.1 s gives a
        // step of -6.
        const Vec2 step = byAxis(velocity + piece.relVelocity, piece.ratio) * seconds;
        const Vec2 position = piece.child->getPosition();
        const Vec2 extent = scaledSize(piece.child);
        piece.child->setPosition(advance(position.x, step.x, extent.x, screen_.width, piece.scrollOffset.x),
                                 advance(position.y, step.y, extent.y, screen_.height, piece.scrollOffset.y));
    }
}

void ParallaxScrollNode::updateWithYPosition(float y)
{
    for (const auto& piece : pieces_) piece.child->setPositionY(y * piece.ratio.y * piece.child->getScaleY() + piece.origPosition.y);
}
