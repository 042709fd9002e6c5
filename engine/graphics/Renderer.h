#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Image.h"

#include <cstdint>
#include <memory>
#include <span>

namespace engine {

class Texture;

/// One corner of a triangle, in the space of the node that draws.
struct Vertex {
    Vec2 position;
    Vec2 texture;                ///< 0 to 1, from the top left
    Color color = Color::white;  ///< not yet multiplied by alpha
};

/// What triangles are drawn with.
struct Paint {
    Texture* texture = nullptr;  ///< null is plain white
    Blend blend;
    Shader* shader = nullptr;
    bool tinted = true;  ///< by the node's colour; its opacity always counts
};

/// Draws triangles in order. Those that are painted alike go out in one call, unless something else must lie between them.
class Renderer {
public:
    // For Node::draw().
    void add(const Paint& paint, std::span<const Vertex> corners, std::span<const std::uint16_t> triangles);
    void add(const Paint& paint, std::span<const Vertex, 4> quad);        ///< corners in a row around it
    void add(const Paint& paint, Rect rect, Color color = Color::white);  ///< all of one colour
    float getPixelsPerPoint() const;                                      ///< how large the node appears on the screen

    // For Node::drawTree(). Rectangles and shapes are in the space of the node that draws.
    void draw(Node* child);    ///< with all below it, unless it is hidden or out of sight
    void dim(Color light);     ///< this node from now on, with all below it, whether that takes its colour or not
    void pushClip(Rect rect);  ///< nested ones leave their common part
    void popClip();
    void pushMask(Node* shape, float threshold);  ///< leaves what lies under the shape's own picture, where its alpha is above
    void popMask();
    void drawInto(Texture* target, std::span<const Hold<Node>> nodes, bool fresh);  ///< before the present picture

    // The picture of a frame.
    static void drawFrame();
    static void drawEveryFrame(bool on);               ///< on at first; off, only drawFrame() draws
    static Image capture();                            ///< the last picture; empty without drawing
    static int getDrawCalls();                         ///< of the last picture
    static int getFrame();                             ///< counts the pictures
    static void setStatsLine(Callback<Node*()> line);  ///< asked for each picture; what it gives is drawn last

    Renderer();
    ~Renderer();

private:
    void drawScreen();

    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
