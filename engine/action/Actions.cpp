/*
 * Builds the single actions from small effects, each wrapped in a Step that gives it a duration,
 * clone() and, where possible, reverse(). An effect's start() notes the node's present state, then
 * change() gets the progress. Steps to a given value set it outright and compete for the lead,
 * while relative ones add only what is new since their last change, so several can run together.
 * Both kinds share the node's NodeActions, with its leader numbers and the sum of relative moves.
 */
#include "engine/action/Actions.h"

#include "engine/action/NodeActions.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

// The single steps. Each is a small value with change(node, progress), and if necessary start(node) and reverse(seconds).
namespace engine {

namespace {

template <class Effect>
class Step final : public TimedAction {
public:
    bool init(float seconds, Effect effect)
    {
        effect_ = std::move(effect);
        return TimedAction::init(seconds);
    }

    void startWithTarget(Node* target) override
    {
        TimedAction::startWithTarget(target);
        if constexpr (requires { effect_.start(*target); }) effect_.start(*target);
    }

    void update(float progress) override { effect_.change(*target_, progress); }

    // The copy may carry values from a run in progress; start() overwrites them.
    Action* clone() const override { return make<Step>(getDuration(), effect_); }

    Action* reverse() const override
    {
        // Without a reverse() in the effect the answer is null, and a sequence with such a step
        // can't be reversed either.
        if constexpr (requires { effect_.reverse(0.f); }) return effect_.reverse(getDuration());
        return nullptr;
    }

private:
    Effect effect_{};
};

template <class Effect>
Action* stepOf(float seconds, Effect effect)
{
    return make<Step<Effect>>(seconds, std::move(effect));
}

// The end is exactly the target, where the sum could be off by rounding. Progress beyond 1, from a
// curve, goes past it.
double between(double from, double to, float progress) { return progress == 1 ? to : from + (to - from) * progress; }

// A curve can overshoot: from 200 to 255, progress 1.2 gives 266, which is held to 255.
int byteBetween(int from, int to, float progress) { return std::clamp(clampTo<int>(std::round(between(from, to, progress))), 0, 255); }

/// If several steps change a property to a given value, only the latest one has an effect.
template <NodeActions::Property property>
class Lead {
public:
    // After A takes 1 and B takes 2, A runs on without effect, even once B is over.
    void take(Node& node) { number_ = ++node.getActions().leader[property]; }
    bool holds(Node& node) const { return number_ == node.getActions().leader[property]; }

private:
    unsigned number_ = 0;
};

// Follows relative moves that happen meanwhile: halfway from x = 0 to 100, with 10 moved by others
// since the start, x is 60. Without this difference, each change would wipe out their movement.
struct MoveTo {
    Vec2 to;
    Vec2 from{};
    double movedX = 0, movedY = 0;  // by relative moves before this one began
    Lead<NodeActions::Position> lead{};

    void start(Node& node)
    {
        lead.take(node);
        from = node.getPosition();
        movedX = node.getActions().movedX;
        movedY = node.getActions().movedY;
    }

    void change(Node& node, float progress) const
    {
        if (!lead.holds(node)) return;
        NodeActions& shared = node.getActions();
        node.setPosition(shared.x.write(between(from.x, to.x, progress) + (shared.movedX - movedX)),
                         shared.y.write(between(from.y, to.y, progress) + (shared.movedY - movedY)));
    }
};

struct MoveBy {
    Vec2 delta;
    float height = 0;
    int hops = 0;
    Vec2 gone{};

    void start(Node&) { gone = {}; }

    void change(Node& node, float progress)
    {
        // The fraction of the current hop, for an arc that is 0 at both ends and reaches the
        // height in the middle. With 2 hops, progress 0.25 gives 0.5, the top, and progress 1
        // gives 0, the landing. Without hops it stays 0.
        const float inHop = progress * float(hops) - std::floor(progress * float(hops));
        const Vec2 now = delta * progress + Vec2{0, height * 4 * inHop * (1 - inHop)};
        const double x = double(now.x) - gone.x;
        const double y = double(now.y) - gone.y;
        gone = now;

        NodeActions& shared = node.getActions();
        shared.movedX += x;
        shared.movedY += y;
        const Vec2 position = node.getPosition();
        node.setPosition(shared.x.write(shared.x.read(position.x) + x), shared.y.write(shared.y.read(position.y) + y));
    }

    Action* reverse(float seconds) const { return jumpBy(seconds, -delta, height, hops); }
};

struct ScaleTo {
    Vec2 to;
    Vec2 from{};
    Lead<NodeActions::Scale> lead{};

    void start(Node& node)
    {
        lead.take(node);
        from = {node.getScaleX(), node.getScaleY()};
    }

    void change(Node& node, float progress) const
    {
        if (lead.holds(node)) node.setScale(float(between(from.x, to.x, progress)), float(between(from.y, to.y, progress)));
    }
};

struct ScaleBy {
    double x, y;
    double xSoFar = 1, ySoFar = 1;

    // Keeps the next change from dividing by 0; a factor of 0 ends at 0.001 of the size.
    static double nonZero(double factor) { return factor == 0 ? 0.001 : factor; }

    void start(Node&) { xSoFar = ySoFar = 1; }

    void change(Node& node, float progress)
    {
        const auto grown = [progress](NodeActions::Number& number, float scale, double factor, double& soFar) {
            const double now = nonZero(between(1, factor, progress));
            // Takes out its last factor before it puts in the new one: with factor 3, the change
            // from progress 0.5 to 1 divides by 2 and multiplies by 3.
            return number.write(number.read(scale) / std::exchange(soFar, now) * now);
        };
        NodeActions& shared = node.getActions();
        node.setScale(grown(shared.scaleX, node.getScaleX(), x, xSoFar), grown(shared.scaleY, node.getScaleY(), y, ySoFar));
    }

    Action* reverse(float seconds) const { return stepOf(seconds, ScaleBy{1 / nonZero(x), 1 / nonZero(y)}); }
};

// Unlike MoveTo, it makes no allowance for relative turns: while it has the lead, it sets the
// angle outright. Nor does it look for the shorter way: from 350 to 10 it turns back by 340.
struct RotateTo {
    float to;
    float from = 0;
    Lead<NodeActions::Rotation> lead{};

    void start(Node& node)
    {
        lead.take(node);
        from = node.getRotation();
    }

    void change(Node& node, float progress) const
    {
        if (lead.holds(node)) node.setRotation(float(between(from, to, progress)));
    }
};

struct RotateBy {
    float degrees;
    float gone = 0;

    void start(Node&) { gone = 0; }

    void change(Node& node, float progress)
    {
        const float now = degrees * progress;
        NodeActions::Number& rotation = node.getActions().rotation;
        node.setRotation(rotation.write(rotation.read(node.getRotation()) + (double(now) - std::exchange(gone, now))));
    }

    Action* reverse(float seconds) const { return rotateBy(seconds, -degrees); }
};

// Only fadeIn and fadeOut can be reversed, into each other; where another fade will begin isn't
// known before it runs.
struct FadeTo {
    int to;
    bool reversible = false;
    int from = 0;
    Lead<NodeActions::Opacity> lead{};

    void start(Node& node)
    {
        lead.take(node);
        from = node.getOpacity();
    }

    void change(Node& node, float progress) const
    {
        if (lead.holds(node)) node.setOpacity(byteBetween(from, to, progress));
    }

    Action* reverse(float seconds) const { return reversible ? stepOf(seconds, FadeTo{255 - to, true}) : nullptr; }
};

struct TintTo {
    Color to;
    Color from{};
    Lead<NodeActions::Tint> lead{};

    void start(Node& node)
    {
        lead.take(node);
        from = node.getColor();
    }

    void change(Node& node, float t) const
    {
        // The alpha stays as it was at the start, whatever the target color has.
        if (lead.holds(node))
            node.setColor({byteBetween(from.r, to.r, t), byteBetween(from.g, to.g, t), byteBetween(from.b, to.b, t), from.a});
    }
};

// Each blink is visible in its first half and hidden in its second. At progress 1 the fraction is
// 0, so the node ends visible, even if it was hidden before.
struct Blink {
    int times;

    void change(Node& node, float progress) const
    {
        const float blinks = progress * float(times);
        node.setVisible(blinks - std::floor(blinks) < 0.5f);
    }
};

struct Wait {
    void change(Node&, float) const {}
    Action* reverse(float seconds) const { return engine::wait(seconds); }
};

struct SetVisible {
    bool visible;

    void change(Node& node, float) const { node.setVisible(visible); }
};

struct RemoveSelf {
    void change(Node& node, float) const { node.remove(); }
};

struct Call {
    Callback<void()> function;

    void change(Node&, float) const { function(); }
};

}  // namespace

Action* moveTo(float seconds, Vec2 position) { return stepOf(seconds, MoveTo{position}); }
Action* moveBy(float seconds, Vec2 delta) { return stepOf(seconds, MoveBy{delta}); }
// Takes the lead, so a moveTo that is still running no longer moves the node.
Action* placeAt(Vec2 position) { return moveTo(0, position); }
Action* jumpBy(float seconds, Vec2 delta, float height, int hops) { return stepOf(seconds, MoveBy{delta, height, hops}); }
Action* scaleTo(float seconds, float both) { return scaleTo(seconds, both, both); }
Action* scaleTo(float seconds, float x, float y) { return stepOf(seconds, ScaleTo{{x, y}}); }
Action* scaleBy(float seconds, float both) { return scaleBy(seconds, both, both); }
Action* scaleBy(float seconds, float x, float y) { return stepOf(seconds, ScaleBy{x, y}); }
Action* rotateTo(float seconds, float degrees) { return stepOf(seconds, RotateTo{degrees}); }
Action* rotateBy(float seconds, float degrees) { return stepOf(seconds, RotateBy{degrees}); }
Action* fadeTo(float seconds, int opacity) { return stepOf(seconds, FadeTo{std::clamp(opacity, 0, 255)}); }
Action* fadeIn(float seconds) { return stepOf(seconds, FadeTo{255, true}); }
Action* fadeOut(float seconds) { return stepOf(seconds, FadeTo{0, true}); }
Action* tintTo(float seconds, Color color) { return stepOf(seconds, TintTo{color}); }
Action* blink(float seconds, int times) { return stepOf(seconds, Blink{times}); }

// With a duration of 0, each of these gets a single change, on its first step.
Action* show() { return stepOf(0, SetVisible{true}); }
Action* hide() { return stepOf(0, SetVisible{false}); }
Action* removeSelf() { return stepOf(0, RemoveSelf{}); }
Action* call(Callback<void()> f) { return stepOf(0, Call{std::move(f)}); }
Action* wait(float seconds) { return stepOf(seconds, Wait{}); }

}  // namespace engine
