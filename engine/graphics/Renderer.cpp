/*
 * Turns the node tree into recorded triangles and sends them for each picture. drawScreen() starts
 * a pass for the screen and calls draw() on the roots. draw() works out a node's transform, colour
 * and opacity and hands over to Node::drawTree(), which calls draw() again for the children and
 * the node's own drawing, which adds triangles. What is in force is kept in place, clips and
 * masks: draw() puts the place back afterwards, while each push needs its pop. Textures drawn on
 * the way get passes of their own.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/Recording.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Director.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/scene/View.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr std::uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};

// Treats 255 as one and rounds to the nearest: 128 times 255 gives 128, and 128 times 128 gives
// 64.
int product(int a, int b) { return (a * b + 127) / 255; }

Color product(Color a, Color b) { return {product(a.r, b.r), product(a.g, b.g), product(a.b, b.b), 255}; }

/// False for things that are kept far outside the screen, and for boxes with invalid numbers.
bool canBeSeen(Rect box)
{
    // A child parked far away could stretch its parent's box across the screen, and draw() could
    // no longer skip the parent.
    constexpr float kFar = 1e6f;
    return box.minX() < kFar && box.maxX() > -kFar && box.minY() < kFar && box.maxY() > -kFar;
}

bool isUpright(const Affine& map) { return (map.b == 0 && map.c == 0) || (map.a == 0 && map.d == 0); }

/// Boxes are kept from frame to frame. Only nodes that have changed are measured again.
const Rect& measure(Node& node)
{
    // A change anywhere below must mark this node too, as an unmarked node returns its old box
    // without a look at its children.
    if (!node.hasChanged()) return node.treeBox;
    Rect box = node.drawnBox();
    for (Node* child : node.getDrawnChildren()) {
        const Rect& below = measure(*child);  // hidden ones too, or they would stay marked and report no further changes
        if (!child->isVisible()) continue;
        const Rect inParent = child->toParentTransform()(below);
        if (canBeSeen(inParent)) box = box.merged(inParent);
    }
    node.treeBox = box;
    node.markDrawn();
    return node.treeBox;
}

/// A picture that is being drawn.
struct Drawing {
    /// Where and how the current node is drawn, and what it passes on to its children.
    struct Place {
        Affine toScreen;
        Color color = Color::white;
        int opacity = 255;
        Color childColor = Color::white;
        int childOpacity = 255;
        Color light = Color::white;
    };

    struct Clip {
        Rect box;                    ///< in points; everything outside is skipped
        Recording::Scissor scissor;  ///< the same in pixels
        std::uint8_t depth = 0;      ///< masks around it
    };

    // The calls that drew the mask's shape, which leaveMask() repeats to undo them. The range
    // stays valid because calls are only appended while a pass is recorded.
    struct Mask {
        std::size_t firstCall = 0, calls = 0;
    };

    Recording::Pass pass;
    std::vector<Clip> clips;
    std::vector<Mask> masks;
    Place place;
    bool masking = false;  ///< a mask's shape is being drawn
    std::uint8_t threshold = 0;
};

}  // namespace

// Everything in Drawing belongs to the current picture and is swapped out by drawInto(). The
// members here carry on across it, as all passes share one list of corners and one of indices.
struct Renderer::State : Drawing {
    Recording recording;
    std::size_t firstCorner = 0;  ///< indices have 16 bits, and are relative to this corner
    int calls = 0;
    int frame = 0;
    Callback<Node*()> statsLine;

    void begin(Texture* target, Size points, Size pixels, bool clears)
    {
        static_cast<Drawing&>(*this) = {.pass = {target, points, pixels, clears, {}, {}}, .clips = std::vector<Clip>(1)};
        clipTo({Vec2{}, points});
    }

    void clipTo(Rect box)
    {
        const Vec2 low = pass.toPixels(box.origin()), high = pass.toPixels({box.maxX(), box.maxY()});
        // Edges are rounded, not sizes, so adjoining clips share an edge without gap or overlap:
        // 10.4 to 20.6 becomes 10 to 21, a width of 11. Pixels count downwards, so the top comes
        // from the high corner.
        const int left = int(std::lround(low.x)), top = int(std::lround(high.y));
        clips.back().box = box;
        clips.back().scissor = {left, top, int(std::lround(high.x)) - left, int(std::lround(low.y)) - top};
    }

    Recording::Call& callFor(const Paint& paint, std::size_t corners)
    {
        Recording::Look look{paint.texture,     paint.shader, paint.blend, clips.back().scissor, Recording::Stencil::Inside,
                             clips.back().depth};
        if (masking) look.shader = nullptr, look.blend = {}, look.stencil = Recording::Stencil::Enter;
        // With 65,000 corners since firstCorner, 600 more would pass 65,535, so they start a new
        // base and their indices begin at 0 again.
        if (recording.corners.size() + corners - firstCorner > 0xFFFF) firstCorner = recording.corners.size();
        if (!pass.calls.empty()) {
            Recording::Call& last = pass.calls.back();
            // A call can only grow while its indices end the list. They no longer do after
            // drawInto() has recorded another pass in between.
            const bool follows = last.firstIndex + last.indices == recording.indices.size();
            if (follows && last.firstCorner == firstCorner && last.look == look) return last;
        }
        return pass.calls.emplace_back(Recording::Call{look, firstCorner, recording.indices.size(), 0});
    }

    /// Whether a rectangle painted like this completely hides what is under it.
    bool hides(const Paint& paint, Color color) const
    {
        // Because a cover needs a depth of 0, it can't fall between a mask's Enter and Leave
        // calls. bundle() therefore drops both or neither, and the stencil's count stays right.
        const bool isPlain = !paint.texture && !paint.shader && paint.blend == Blend();
        return isPlain && color.a == 255 && place.opacity == 255 && isUpright(place.toScreen) && clips.back().depth == 0 && !masking;
    }

    void drawShape(Renderer& renderer, Node* shape)
    {
        const Place outer = place;
        place.toScreen = outer.toScreen * shape->toParentTransform();
        const std::size_t before = pass.calls.size();
        shape->draw(renderer);
        // A widget's picture is one of its parts.
        if (pass.calls.size() == before)
            for (Node* part : shape->getDrawnChildren())
                if (part->isOwnChild() && part->isVisible()) drawShape(renderer, part);
        place = outer;
    }

    void enterMask(std::size_t firstCall)
    {
        const std::size_t calls = pass.calls.size() - firstCall;
        masks.push_back({firstCall, calls});
        clips.push_back(clips.back());
        // A mask that recorded nothing, as for a null shape, leaves the depth alone, so the
        // content is drawn unmasked. It is still pushed, to keep pushes and pops in step.
        if (calls > 0) ++clips.back().depth;
    }

    void leaveMask()
    {
        const Mask mask = masks.back();
        masks.pop_back();
        clips.pop_back();
        for (std::size_t i = 0; i < mask.calls; ++i) {
            Recording::Call call = pass.calls[mask.firstCall + i];
            call.look.stencil = Recording::Stencil::Leave;
            pass.calls.push_back(call);
        }
    }
};

namespace {

Renderer& shared()
{
    static auto& one = *new Renderer;
    return one;
}

bool drawsEveryFrame = true;

}  // namespace

Renderer::Renderer() : state_(std::make_unique<State>()) {}
Renderer::~Renderer() = default;

void Renderer::add(const Paint& paint, std::span<const Vertex> corners, std::span<const std::uint16_t> triangles)
{
    if (triangles.empty() || corners.size() > 0xFFFF) return;
    State& state = *state_;
    // Whole screens are covered with transparent layers that only receive touches.
    if (state.place.opacity == 0 && !state.masking && paint.blend == Blend()) return;
    // Must come before base is computed and corners are added, because it may move firstCorner to
    // the present end of the corners.
    Recording::Call& call = state.callFor(paint, corners.size());
    auto& recorded = state.recording.corners;
    auto& indices = state.recording.indices;

    const std::size_t base = recorded.size() - state.firstCorner;
    for (const std::uint16_t corner : triangles) indices.push_back(std::uint16_t(base + corner));
    call.indices += triangles.size();

    const Color tint = paint.tinted ? product(state.place.color, state.place.light) : state.place.light;
    for (const Vertex& corner : corners) {
        // Opaque red at an opacity of 128 is stored as red 128 and alpha 128.
        const int alpha = product(corner.color.a, state.place.opacity);
        const auto channel = [alpha](int own, int tinted) { return std::uint8_t(product(product(own, tinted), alpha)); };
        recorded.push_back(
            {state.place.toScreen(corner.position),
             corner.texture,
             {channel(corner.color.r, tint.r), channel(corner.color.g, tint.g), channel(corner.color.b, tint.b), std::uint8_t(alpha)}});
        if (state.masking) recorded.back().color[3] = state.threshold;
    }
}

void Renderer::add(const Paint& paint, std::span<const Vertex, 4> quad) { add(paint, quad, kQuad); }

void Renderer::add(const Paint& paint, Rect rect, Color color)
{
    const Vertex corners[4] = {{rect.origin(), {}, color},
                               {{rect.maxX(), rect.y}, {}, color},
                               {{rect.maxX(), rect.maxY()}, {}, color},
                               {{rect.x, rect.maxY()}, {}, color}};
    add(paint, corners);
    // Comes after add(), because cover() takes the last call for the fill. An opacity of 0, at
    // which add() may record nothing, doesn't pass hides().
    if (state_->hides(paint, color)) state_->pass.cover(state_->place.toScreen(rect), state_->clips.back().scissor);
}

float Renderer::getPixelsPerPoint() const
{
    const Affine& map = state_->place.toScreen;
    const float scale = std::max(std::hypot(map.a, map.b), std::hypot(map.c, map.d));
    return scale * state_->pass.pixels.width / state_->pass.points.width;
}

void Renderer::draw(Node* child)
{
    if (!child->isVisible()) return;
    State& state = *state_;
    const State::Place outer = state.place;
    State::Place place;
    place.toScreen = outer.toScreen * child->toParentTransform();
    place.light = outer.light;
    // The box includes the visible nodes below, so one test skips the whole subtree. It comes
    // before place is replaced, so there is nothing to put back.
    if (!place.toScreen(measure(*child)).intersects(state.clips.back().box)) return;

    // A widget's own parts follow its colour and opacity, even if the widget doesn't pass these on to children.
    const bool isPart = child->isOwnChild();
    place.color = product(child->getColor(), isPart ? outer.color : outer.childColor);
    place.opacity = product(child->getOpacity(), isPart ? outer.opacity : outer.childOpacity);
    if (child->isCascadeColor()) place.childColor = place.color;
    if (child->isCascadeOpacity()) place.childOpacity = place.opacity;
    state.place = place;
    child->drawTree(*this);
    state.place = outer;
}

void Renderer::dim(Color light) { state_->place.light = product(state_->place.light, light); }

void Renderer::pushClip(Rect rect)
{
    State& state = *state_;
    const Affine& map = state.place.toScreen;
    const std::size_t before = state.pass.calls.size();
    // A scissor is always upright, so a turned rectangle is drawn as a mask instead, with
    // threshold 0. Its call must be recorded under the outer clip, so enterMask() and clipTo()
    // come after it.
    if (!isUpright(map)) {
        const bool wasMasking = std::exchange(state.masking, true);
        const std::uint8_t threshold = std::exchange(state.threshold, 0);
        add({}, rect);
        state.masking = wasMasking;
        state.threshold = threshold;
    }
    state.enterMask(before);
    state.clipTo(state.clips.back().box.common(map(rect)));
}

void Renderer::popClip() { state_->leaveMask(); }

void Renderer::pushMask(Node* shape, float threshold)
{
    State& state = *state_;
    const std::size_t before = state.pass.calls.size();
    if (shape) {
        const bool outer = std::exchange(state.masking, true);
        state.threshold = std::uint8_t(std::clamp(threshold, 0.f, 1.f) * 255);
        state.drawShape(*this, shape);
        state.masking = outer;
    }
    state.enterMask(before);
}

void Renderer::popMask() { state_->leaveMask(); }

void Renderer::drawInto(Texture* target, std::span<const Hold<Node>> nodes, bool fresh)
{
    State& state = *state_;
    const Size size{float(target->getWidth()), float(target->getHeight())};
    Drawing outer = std::exchange(static_cast<Drawing&>(state), {});
    state.begin(target, size, size, fresh);
    for (Node* node : nodes) draw(node);
    // The pass joins the list when it is done, thus ahead of the interrupted one, which can then
    // use the texture. drawScreen() empties the list at its start, so passes recorded between
    // frames are lost.
    state.recording.passes.push_back(std::move(state.pass));
    static_cast<Drawing&>(state) = std::move(outer);
}

void Renderer::drawScreen()
{
    State& state = *state_;
    ++state.frame;
    state.recording.corners.clear();
    state.recording.indices.clear();
    state.recording.passes.clear();
    state.firstCorner = 0;
    state.begin(nullptr, View::getVisible().size(), View::getPixels(), true);
    // The stats callback runs before the first root is drawn, so getDrawCalls() still gives it the
    // count of the picture before.
    for (Node* root : {static_cast<Node*>(Director::getScene()), Director::getOverlay(), state.statsLine()})
        if (root) draw(root);
    state.recording.passes.push_back(std::move(state.pass));
    state.recording.bundle();
    state.calls = GraphicsCard::send(state.recording);
}

void Renderer::drawEveryFrame(bool on) { drawsEveryFrame = on; }

void Renderer::drawFrame()
{
    if (!View::getContext()) return;
    shared().drawScreen();
    View::show();
}

void frame::draw()
{
    if (drawsEveryFrame) Renderer::drawFrame();
}

Image Renderer::capture()
{
    if (!View::getContext()) return {};
    if (View::getOutput() == View::Output::Window) shared().drawScreen();
    return GraphicsCard::readScreen();
}

void Renderer::setStatsLine(Callback<Node*()> line) { shared().state_->statsLine = std::move(line); }
int Renderer::getDrawCalls() { return shared().state_->calls; }
int Renderer::getFrame() { return shared().state_->frame; }

void Node::drawTree(Renderer& renderer)
{
    const std::vector<Node*>& children = getDrawnChildren();
    std::size_t i = 0;
    // Relies on children sorted by order: those below 0 go behind the node. The list must not
    // change while it is being drawn.
    for (; i < children.size() && children[i]->getOrder() < 0; ++i) renderer.draw(children[i]);
    draw(renderer);
    for (; i < children.size(); ++i) renderer.draw(children[i]);
}

}  // namespace engine
