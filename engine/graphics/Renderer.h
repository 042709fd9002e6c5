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

/// How triangles are painted.
struct Paint {
    Texture* texture = nullptr;  ///< null means plain white
    Blend blend;
    Shader* shader = nullptr;
    bool tinted = true;  ///< with the node's colour; its opacity always counts
};

/// Draws triangles in order. Those that are painted the same way are combined into one call, unless something must be drawn between them.
class Renderer {
public:
    // For Node::draw().
    void add(const Paint& paint, std::span<const Vertex> corners, std::span<const std::uint16_t> triangles);
    void add(const Paint& paint, std::span<const Vertex, 4> quad);        ///< corners in order around it
    void add(const Paint& paint, Rect rect, Color color = Color::white);  ///< in a single colour
    float getPixelsPerPoint() const;                                      ///< how large the node appears on the screen

    // For Node::drawTree(). Rectangles and shapes are in the space of the node that draws.
    void draw(Node* child);    ///< with everything below it, unless it is hidden or off the screen
    void dim(Color light);     ///< darkens the rest of this node and everything below it, even children that don't take its colour
    void pushClip(Rect rect);  ///< nested ones leave their intersection
    void popClip();
    void pushMask(Node* shape, float threshold);  ///< leaves only the area where the shape's alpha is above the threshold
    void popMask();
    void drawInto(Texture* target, std::span<const Hold<Node>> nodes, bool fresh);  ///< before the current picture

    // The picture of a frame.
    static void drawFrame();
    static void drawEveryFrame(bool on);               ///< on by default; when off, only drawFrame() draws
    static Image capture();                            ///< the last picture; empty without drawing
    static int getDrawCalls();                         ///< of the last picture
    static int getFrame();                             ///< number of pictures so far
    static void setStatsLine(Callback<Node*()> line);  ///< called for each picture; the returned node is drawn last

    Renderer();
    ~Renderer();

private:
    void drawScreen();

    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
