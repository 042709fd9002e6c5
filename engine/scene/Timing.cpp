#include "engine/scene/Timing.h"

#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Component.h"
#include "engine/scene/Director.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <map>
#include <mutex>

namespace engine {

namespace {

// Tolerates rounding errors, so that sixty frames of a sixtieth of a second make a second.
constexpr double kSlack = 1e-6;

struct Calls {
    using Moment = std::pair<std::int64_t, std::uint64_t>;  // nanoseconds, and the order of the calls

    std::mutex mutex;
    std::vector<Callback<void()>> posted;
    std::map<Moment, Callback<void()>> delayed;
    std::uint64_t asked = 0;
    std::uint64_t askedBeforeFrame = 0;
};

struct Updater {
    Node* node = nullptr;
    Component* component = nullptr;

    bool operator==(const Updater&) const = default;
};

}  // namespace

/// The state of a running timer. Restarting creates a new one, so that a running callback notices that the old one has ended.
struct Timer::State {
    Callback<void(float)> function;
    float period = 0;
    double gathered = 0;
    bool needsNode = false;
    Weak<Node> node;
    unsigned nodeRemovals = 0;

    bool isRunning() const { return function && (!needsNode || (node && node->removals_ == nodeRemovals)); }
    bool counts() const { return isRunning() && (!needsNode || node->isOnScene()); }

    void advance(float seconds)
    {
        if (!counts()) return;
        if (!(period > 0)) return function(seconds);
        gathered += seconds;
        while (counts() && gathered + kSlack >= period) {
            gathered -= period;
            function(period);
        }
    }
};

namespace {

// Never destroyed, because singletons stop their timers while the process exits.
struct Lists {
    Calls calls;
    std::vector<Updater> updaters;  // empty ones have been switched off
    std::vector<std::shared_ptr<Timer::State>> timers;
    std::vector<void (*)()> endings;
};

Lists& lists()
{
    static auto& all = *new Lists;
    return all;
}

std::vector<Callback<void()>> takeDueCalls()
{
    Calls& calls = lists().calls;
    const std::lock_guard lock(calls.mutex);
    auto due = std::exchange(calls.posted, {});
    if (calls.delayed.empty()) return due;

    const std::int64_t now = Clock::now() + std::int64_t(kSlack * 1e9);
    for (auto call = calls.delayed.begin(); call != calls.delayed.end() && call->first.first <= now;) {
        if (call->first.second > calls.askedBeforeFrame) {
            ++call;
            continue;
        }
        due.push_back(std::move(call->second));
        call = calls.delayed.erase(call);
    }
    return due;
}

void update(Updater updater, float seconds)
{
    if (Component* component = updater.component) {
        if (component->getOwner() && component->getOwner()->isOnScene()) component->update(seconds);
    } else if (updater.node && updater.node->isOnScene() && updater.node->getParent()) {  // roots have been updated already
        updater.node->update(seconds);
    }
}

}  // namespace

void post(Callback<void()> f)
{
    Calls& calls = lists().calls;
    const std::lock_guard lock(calls.mutex);
    calls.posted.push_back(std::move(f));
}

void after(double seconds, Callback<void()> f)
{
    const auto due = clampTo<std::int64_t>(static_cast<long double>(Clock::now()) + (seconds > 0 ? seconds * 1e9 : 0));
    Calls& calls = lists().calls;
    const std::lock_guard lock(calls.mutex);
    calls.delayed.emplace(Calls::Moment{due, ++calls.asked}, std::move(f));
}

void atEnd(void (*f)()) { lists().endings.push_back(f); }

void frame::beginCalls()
{
    Calls& calls = lists().calls;
    const std::lock_guard lock(calls.mutex);
    calls.askedBeforeFrame = calls.asked;
}

void frame::runCalls()
{
    for (const auto& call : takeDueCalls()) call();
}

void frame::endCalls()
{
    for (const auto end : lists().endings) end();
    // Destroyed outside the lock, because objects held by a call may post when they are destroyed.
    std::vector<Callback<void()>> posted;
    decltype(Calls::delayed) delayed;
    Calls& calls = lists().calls;
    const std::lock_guard lock(calls.mutex);
    posted.swap(calls.posted);
    delayed.swap(calls.delayed);
}

void frame::startUpdates(Node* node, Component* component) { lists().updaters.push_back({node, component}); }

void frame::stopUpdates(const Node* node, const Component* component)
{
    for (Updater& updater : lists().updaters) {
        if (updater.node == node && updater.component == component) updater = {};
    }
}

void frame::runUpdates(float seconds)
{
    Lists& all = lists();
    std::erase(all.updaters, Updater{});
    std::erase_if(all.timers, [](const auto& timer) { return !timer->isRunning(); });

    // Entries that are added during the loop are after these counts, and wait for the next frame.
    const std::size_t updaters = all.updaters.size();
    const std::size_t timers = all.timers.size();
    if (Scene* scene = Director::getScene()) scene->update(seconds);
    if (Node* overlay = Director::getOverlay()) overlay->update(seconds);
    for (std::size_t i = 0; i < updaters; ++i) update(all.updaters[i], seconds);
    for (std::size_t i = 0; i < timers; ++i) all.timers[i]->advance(seconds);
}

Timer::Timer() = default;
Timer::~Timer() { stop(); }

void Timer::start(float seconds, Callback<void(float)> f)
{
    stop();
    state_ = std::make_shared<State>();
    state_->function = std::move(f);
    state_->period = seconds;
    lists().timers.push_back(state_);
}

void Timer::start(Node* node, float seconds, Callback<void(float)> f)
{
    start(seconds, std::move(f));
    state_->needsNode = true;
    state_->node = node;
    state_->nodeRemovals = node ? node->removals_ : 0;
}

void Timer::stop()
{
    if (const auto state = std::exchange(state_, nullptr)) state->function = nullptr;
}

bool Timer::isRunning() const { return state_ && state_->isRunning(); }

}  // namespace engine
