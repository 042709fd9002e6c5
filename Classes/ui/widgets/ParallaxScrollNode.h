#pragma once

#include "engine/scene/Scene.h"

#include <vector>

/// How one piece of a background moves.
struct ParallaxScrollOffset {
    engine::Hold<engine::Node> child;
    engine::Vec2 ratio;         ///< how much of the movement it follows
    engine::Vec2 origPosition;  ///< where it was added
    engine::Vec2 scrollOffset;  ///< how far it jumps back when it has left the screen
    engine::Vec2 relVelocity;   ///< its own velocity, on top of the background's
};

/// A background with depth: its pieces move at different speeds, and strips of them repeat endlessly.
class ParallaxScrollNode : public engine::Layer {
public:
    using Pieces = std::vector<engine::Node*>;

    static ParallaxScrollNode* create() { return engine::make<ParallaxScrollNode>(); }

    // Endless strips: the pieces are placed end to end from the position on, by default overlapping by one point.
    void addInfiniteScrollXWithZ(int order, engine::Vec2 ratio, engine::Vec2 position, const Pieces& pieces);
    void addInfiniteScrollYWithZ(int order, engine::Vec2 ratio, engine::Vec2 position, const Pieces& pieces);
    void addInfiniteScrollWithObjects(const Pieces& pieces, int order, engine::Vec2 ratio, engine::Vec2 position, engine::Vec2 direction,
                                      engine::Vec2 relVelocity = {}, engine::Vec2 spacing = {-1, -1});

    void addChild(engine::Node* piece, int order, engine::Vec2 ratio, engine::Vec2 position, engine::Vec2 scrollOffset,
                  engine::Vec2 relVelocity = {});
    using Layer::addChild;
    void removeChild(engine::Node* piece);

    void updateWithVelocity(engine::Vec2 velocity, float seconds);
    void updateWithYPosition(float y);

    bool init() override;

private:
    engine::Size screen_;
    std::vector<ParallaxScrollOffset> pieces_;
};
