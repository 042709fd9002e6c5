/*
 * Combines actions into one that plays them in order, together, in rounds or along a curve.
 * Composition does the common work: its seek() asks the subclass's leadParts(), which brings the
 * parts to their time with lead(). An empty result means that something is still running; a number
 * is the time that was used up. A call into a part can stop the whole, so stops_ is compared with
 * its value at the beginning of the seek, and the subclasses' loops leave when it has changed.
 */
#include "engine/action/Actions.h"

#include <algorithm>
#include <cmath>
#include <limits>

// Actions that consist of others. Each sets its parts to a time since their start, instead of advancing them by a frame's length.
// So the next part gets the time that is left over, and a curve can be applied to the whole.
namespace engine {

class Composition : public TimedAction {
public:
    void startWithTarget(Node* target) override
    {
        // A restart first finishes the parts that the last run left open.
        stop();
        TimedAction::startWithTarget(target);
        for (Part& part : parts_) part.took.reset();
        done_ = false;
        rewind();
    }

    bool isDone() const override { return done_; }

    void stop() override
    {
        ++stops_;
        for (Part& part : parts_) release(part);
    }

    void update(float progress) override { seek(progress * duration_, progress == 1 ? End::Now : End::NotYet); }

    // Friendship isn't inherited, so the subclasses reach Action's private members through this
    // and the helpers below.
    static double lengthOf(const Action* action) { return action->getLength(); }

protected:
    using End = Action::End;
    using Time = std::optional<double>;

    struct Part {
        Hold<Action> action;
        Hold<Action> running;  ///< the action, or its clone when it is in use elsewhere
        Time took;             ///< once it is over
    };

    virtual void rewind() {}
    virtual Time leadParts(double time, End end) = 0;

    void setParts(const std::vector<Action*>& actions)
    {
        for (Action* action : actions) {
            if (action) parts_.push_back({action, nullptr, {}});
        }
    }

    void setLength(double length) { duration_ = length; }
    double length() const { return duration_; }
    bool reachesEnd(double time, End end) const { return isOver(time, end); }

    /// Starts the part if necessary, and sets its time. False while it is running, and if a call has stopped the whole composition.
    bool lead(Part& part, double time, End end)
    {
        if (!part.running) {
            part.running = part.action->take();
            if (!part.running) {
                // A part that is in use and can't be cloned counts as over after no time, so the
                // others go on.
                part.took = 0;
                return true;
            }
            part.running->begin(target_);
            if (wasStopped()) return false;
        }
        // Once over, this is the part's own length, not the time asked for, so the caller can pass
        // on the rest.
        const Time took = part.running->seek(time, end);
        if (!took || wasStopped()) return false;
        part.took = took;
        release(part);
        return !wasStopped();
    }

    bool wasStopped() const { return stops_ != stopsBeforeStep_; }

    /// The results of the function for all parts; nothing if it fails for one of them.
    std::optional<std::vector<Action*>> mapParts(Action* (Action::*make)() const) const
    {
        std::vector<Action*> made;
        for (const Part& part : parts_) made.push_back((part.action->*make)());
        // One missing part would make a different action, so it is all or none.
        if (std::ranges::count(made, nullptr) > 0) return {};
        return made;
    }

    std::vector<Part> parts_;

private:
    static void release(Part& part)
    {
        // Emptied before the call, so a stop() from within finish() doesn't finish the part twice.
        if (const Hold<Action> running = std::exchange(part.running, nullptr)) running->finish();
    }

    Time seek(double time, End end) final
    {
        if (done_) return duration_;
        elapsed_ = time;
        stopsBeforeStep_ = stops_;
        const Time took = leadParts(time, end);
        done_ = took.has_value();
        return took;
    }

    unsigned stopsBeforeStep_ = 0;
    bool done_ = false;
};

namespace {

class Sequence : public Composition {
public:
    bool init(const std::vector<Action*>& steps)
    {
        setParts(steps);
        for (std::size_t i = 0; i < parts_.size(); ++i) {
            const double stepLength = lengthOf(parts_[i].action);
            if (stepLength > 0) lastTimed_ = i;
            setLength(length() + stepLength);
        }
        return true;
    }

    Action* clone() const override
    {
        const auto steps = mapParts(&Action::clone);
        return steps ? sequence(*steps) : nullptr;
    }

    Action* reverse() const override
    {
        const auto steps = mapParts(&Action::reverse);
        // Both the steps and their order are turned round: move, then fade becomes fade back, then
        // move back.
        return steps ? sequence({steps->rbegin(), steps->rend()}) : nullptr;
    }

private:
    void rewind() override
    {
        current_ = 0;
        passed_ = 0;
    }

    Time leadParts(double time, End end) override
    {
        for (; current_ < parts_.size(); ++current_) {
            Part& step = parts_[current_];
            // With steps of 1 second each, a seek to 1.3 ends the first and leaves 0.3 for the
            // second. Under a curve, the last step with a length is kept open, so that the curve
            // can overshoot it and come back; the steps before it end in time, and those after it
            // wait for the real end.
            if (!lead(step, time - passed_, end == End::NotYet && current_ != lastTimed_ ? End::InTime : end)) return {};
            passed_ += *step.took;
        }
        return passed_;
    }

    std::size_t lastTimed_ = 0;
    std::size_t current_ = 0;
    double passed_ = 0;  // duration of the steps before the current one
};

class Together : public Composition {
public:
    bool init(const std::vector<Action*>& parts)
    {
        setParts(parts);
        for (const Part& part : parts_) setLength(std::max(length(), lengthOf(part.action)));
        return true;
    }

    Action* clone() const override { return madeOf(&Action::clone); }
    Action* reverse() const override { return madeOf(&Action::reverse); }

private:
    Action* madeOf(Action* (Action::*make)() const) const
    {
        const auto parts = mapParts(make);
        return parts ? together(*parts) : nullptr;
    }

    Time leadParts(double time, End end) override
    {
        // Turns empty at the first part that is still running, and stays so. With parts of 1 and 2
        // seconds, it is empty at 1.5, and 2 at the end.
        Time longest = 0;
        for (Part& part : parts_) {
            // Under a curve, only parts as long as the whole can overshoot; shorter ones end in
            // time and aren't led again.
            if (!part.took) lead(part, time, end == End::NotYet && lengthOf(part.action) < length() ? End::InTime : end);
            if (wasStopped()) return {};
            longest = longest && part.took ? Time(std::max(*longest, *part.took)) : std::nullopt;
        }
        return longest;
    }
};

class Repeat : public Composition {
public:
    static constexpr double kForever = std::numeric_limits<double>::infinity();

    bool init(double rounds, Action* body)
    {
        setParts({body});
        rounds_ = rounds;
        // Infinity times a length of 0 would be NaN, so forever is a case of its own.
        setLength(rounds == kForever ? kForever : rounds * lengthOf(body));
        return true;
    }

    Action* clone() const override { return around(parts_[0].action->clone()); }
    Action* reverse() const override { return around(parts_[0].action->reverse()); }

private:
    static constexpr double kNoTime = 1e-4;

    Action* around(Action* body) const { return body ? make<Repeat>(rounds_, body) : nullptr; }

    void rewind() override { round_ = passed_ = 0; }

    Time leadParts(double time, End end) override
    {
        Part& body = parts_[0];
        // A body with next to no length uses up no time, so an endless repeat would never leave
        // the loop. It gets one round per seek instead: repeat(3, call(f)) calls f on three seeks,
        // but three times at once when it is told to end now.
        const bool onceAFrame = lengthOf(body.action) < kNoTime && (end != End::Now || rounds_ == kForever);
        while (round_ < rounds_) {
            const End roundEnd = end == End::NotYet && round_ + 1 < rounds_ ? End::InTime : end;
            // With a body of 0.5 seconds, a seek to 1.2 ends two rounds and leaves 0.2 for the
            // third.
            if (!lead(body, time - passed_, roundEnd)) return {};
            ++round_;
            passed_ = onceAFrame ? time : passed_ + *body.took;
            if (round_ < rounds_ && (onceAFrame || (*body.took == 0 && end != End::Now))) return {};
        }
        return passed_;
    }

    double rounds_ = 0;
    double round_ = 0;
    double passed_ = 0;  // duration of the rounds before this one
};

class Ease : public Composition {
public:
    bool init(Easing easing, bool backwards, Action* action)
    {
        setParts({action});
        setLength(lengthOf(action));
        easing_ = easing;
        backwards_ = backwards;
        return true;
    }

    Action* clone() const override { return around(parts_[0].action->clone(), backwards_); }
    Action* reverse() const override { return around(parts_[0].action->reverse(), !backwards_); }

private:
    Action* around(Action* action, bool backwards) const { return action ? make<Ease>(easing_, backwards, action) : nullptr; }

    Time leadParts(double time, End end) override
    {
        // The end is exact whatever value the curve has there, and a length of 0 ends here, before
        // the division.
        if (reachesEnd(time, end)) return lead(parts_[0], length(), End::Now) ? Time(length()) : std::nullopt;
        const auto progress = float(time / length());
        // Backwards, the curve is mirrored to retrace its way. If it squares its input, progress
        // 0.25 gives 1 - 0.5625 = 0.4375 of the way back, the place where the forward run was at
        // 0.75.
        lead(parts_[0], length() * (backwards_ ? 1 - easing_(1 - progress) : easing_(progress)), End::NotYet);
        return {};
    }

    Easing easing_ = out(1);
    bool backwards_ = false;
};

}  // namespace

Action* sequence(std::vector<Action*> steps) { return make<Sequence>(steps); }
Action* together(std::vector<Action*> parts) { return make<Together>(parts); }
// An empty sequence is over at once, so having no rounds or no action still gives something that
// can be run.
Action* repeat(int times, Action* action) { return action && times > 0 ? make<Repeat>(times, action) : sequence({}); }
Action* repeatForever(Action* action) { return action ? make<Repeat>(Repeat::kForever, action) : nullptr; }

Action* ease(Easing easing, Action* action)
{
    // Without an end there is no progress to bend, so an endless action is returned as it is.
    if (!action || std::isinf(Composition::lengthOf(action))) return action;
    return make<Ease>(easing, false, action);
}

}  // namespace engine
