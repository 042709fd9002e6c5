/*
 * Steps a sprite through states that switch on the caller's variables. The current Mecanim first
 * checks its links and hands over through Animator::setCursor(); failing that, it advances its own
 * pictures and then the companion. The animator owns the states, while links between them are
 * weak, so states that link to each other in a circle don't keep each other alive. onExit() drops
 * them all, and add() must be repeated afterwards.
 */
#include "battle/characters/actions/Animator.h"

#include <algorithm>

using namespace engine;

// ---- The pictures

bool AnimateMecanim::init(bool loop, FrameClip* clip)
{
    loop_ = loop;
    return FrameAction::init(clip);
}

void AnimateMecanim::setFunction(CallFuncType type, Callback<void(float)> function, int frame)
{
    callType_ = type;
    function_ = std::move(function);
    triggerFrame_ = frame;
}

void AnimateMecanim::startWithTarget(Node* target)
{
    FrameAction::startWithTarget(target);
    // A loop restarts through here too, so a clip with one picture, whose frame number never
    // changes, still calls once per loop.
    called_ = false;
}

void AnimateMecanim::step(float seconds)
{
    FrameAction::step(seconds);
    if (loop_ && isDone()) startWithTarget(getTarget());
}

void AnimateMecanim::update(float progress)
{
    FrameAction::update(progress);
    // Leaving the frame rearms the callback. For EveryUpdate the exchange stores false, so it
    // fires on each update at that frame.
    if (getFrame() != triggerFrame_)
        called_ = false;
    else if (!std::exchange(called_, callType_ == CallFuncType::OncePerPass))
        function_(progress);
}

// ---- A state

bool Mecanim::init(bool loop, FrameClip* clip, Animator* animator)
{
    animator_ = animator;
    frames_ = AnimateMecanim::create(loop, clip);
    return frames_ && animator;
}

void Mecanim::setCondition(std::size_t parameter, Comparison comparison, double threshold)
{
    // Gaps are filled with Never: setting parameter 2 first leaves 0 and 1 unmet until they are
    // set too.
    conditions_.resize(std::max(conditions_.size(), parameter + 1));
    conditions_[parameter] = {comparison, threshold};
}

void Mecanim::setFunction(AnimateMecanim::CallFuncType type, Callback<void(float)> function, int frame)
{
    frames_->setFunction(type, std::move(function), frame);
}

bool Mecanim::Condition::holds(double value) const
{
    // Indexed by Comparison, so the order must match the enum, with Never first.
    const bool results[] = {false, value >= threshold, value <= threshold, value > threshold, value < threshold, value == threshold};
    return results[int(comparison)];
}

bool Mecanim::mayBeEntered() const
{
    const auto& parameters = animator_->getParameters();
    if (conditions_.size() < parameters.size()) return false;
    for (std::size_t i = 0; i < parameters.size(); ++i) {
        if (!conditions_[i].holds(std::visit([](const auto* value) { return double(*value); }, parameters[i]))) return false;
    }
    return true;
}

void Mecanim::startWithTarget(Node* target)
{
    Action::startWithTarget(target);
    frames_->startWithTarget(target);
}

void Mecanim::step(float seconds)
{
    // The first match in linking order wins. If that is this state itself, it plays on without a
    // restart.
    const auto next = std::ranges::find_if(links_, [](const auto& link) { return link && link->mayBeEntered(); });
    if (next != links_.end() && next->get() != this) return animator_->setCursor(next->get());
    frames_->step(seconds);
    // Stepped by hand because it isn't run as an action, so stopActions() in setCursor() can't end
    // it.
    if (auto* companion = animator_->getCompanion(); companion && !companion->isDone()) companion->step(seconds);
}

// ---- The sprite

Mecanim* Animator::add(bool loop, const std::string& name, FrameClip* clip)
{
    Mecanim* state = states_.contains(name) ? nullptr : Mecanim::create(loop, clip, this);
    if (state) states_[name] = state;
    return state;
}

Mecanim* Animator::find(std::string_view name) const
{
    const auto found = states_.find(name);
    return found == states_.end() ? nullptr : found->second.get();
}

void Animator::addAction(bool carriesOn, TimedAction* companion)
{
    companionCarriesOn_ = carriesOn;
    companion_ = companion;
    if (companion) companion->startWithTarget(this);
}

void Animator::setCursor(Mecanim* state)
{
    if (companion_ && !companionCarriesOn_) companion_->startWithTarget(this);
    stopActions();
    current_ = state;
    if (state) runAction(state);
}

Rect Animator::getTrimedBoundingBoxIn() const
{
    if (!getPicture()) return {};
    const Rect place = getPicture()->getPlace();
    // Flips y to count from the bottom edge: in a picture 100 high, a place from 10 to 40 gives
    // 60.
    return {place.x, getPicture()->getSize().height - place.maxY(), place.width, place.height};
}

void Animator::onExit()
{
    stopActions();
    current_ = nullptr;
    states_.clear();
    parameters_.clear();
    companion_ = nullptr;
}
