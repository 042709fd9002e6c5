/*
 * Runs the actions of all nodes from one list. runAction() puts a run into this list and into its
 * node's, beginNew() starts it once the node is on the scene, and advance() steps it from then on.
 * end() clears the run's action, which marks it as over until the next advance() drops it.
 */
#include "engine/action/ActionRunner.h"

#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace engine {

namespace {

using RunList = std::vector<std::shared_ptr<NodeActions::Run>>;

// Iterated by index, because calls can start actions. Ended ones stay until the next pass. Never destroyed.
RunList& allRuns()
{
    static auto& all = *new RunList;
    return all;
}

}  // namespace

void ActionRunner::advance(float seconds)
{
    RunList& runs = allRuns();
    std::erase_if(runs, [](const auto& run) { return !run->action; });
    // The count is fixed first, so actions added by a step wait for a later pass. The runs are on
    // the heap, so a growing list doesn't move them.
    for (std::size_t i = 0, count = runs.size(); i < count; ++i) {
        Run& run = *runs[i];
        // If 0.004 seconds were spent before the start, the first advance by 0.016 steps by 0.012.
        if (run.action && run.begun) step(run, std::max(0.f, seconds - std::exchange(run.spent, 0)));
    }
}

void ActionRunner::beginNew(float spent)
{
    RunList& runs = allRuns();
    for (std::size_t i = 0, count = runs.size(); i < count; ++i) {
        Run& run = *runs[i];
        if (run.begun || !run.action || !run.node->isOnScene()) continue;
        run.begun = true;
        run.spent = spent;
        run.action->begin(run.node);
        if (run.action) step(run, 0);
    }
}

void frame::runActions(float seconds) { ActionRunner::advance(seconds); }
void frame::beginActions(float spent) { ActionRunner::beginNew(spent); }

void ActionRunner::add(Node* node, Action* action, int tag)
{
    if (action) action = action->take();
    if (!action) return;
    const auto run = std::make_shared<Run>(Run{action, node, tag});
    node->getActions().runs.push_back(run);
    allRuns().push_back(run);
}

void ActionRunner::step(Run& run, float seconds)
{
    run.action->step(seconds);
    if (run.action && run.action->isDone()) end(run);
}

void ActionRunner::end(Run& run)
{
    // Emptied first, so a call to end() from within finish() does nothing; the node's list has
    // also lost the run before stop() is called.
    const Hold<Action> action = std::exchange(run.action, nullptr);
    if (!action) return;
    std::erase_if(run.node->getActions().runs, [&run](const auto& one) { return one.get() == &run; });
    action->finish();
}

NodeActions& Node::getActions()
{
    if (!actions_) actions_ = std::make_shared<NodeActions>();
    return *actions_;
}

void Node::runAction(Action* action, int tag) { ActionRunner::add(this, action, tag); }

void Node::stopActions()
{
    if (!hasActions()) return;
    // A copy, because end() erases from the node's list. Actions started by a stop() aren't in it
    // and stay.
    for (const auto& run : RunList(actions_->runs)) ActionRunner::end(*run);
}

void Node::stopAction(int tag)
{
    if (!actions_) return;
    const auto oldest = std::ranges::find(actions_->runs, tag, &NodeActions::Run::tag);
    if (oldest != actions_->runs.end()) ActionRunner::end(**oldest);
}

bool Node::hasAction(int tag) const { return actions_ && std::ranges::count(actions_->runs, tag, &NodeActions::Run::tag) > 0; }

bool Node::hasActions() const { return actions_ && !actions_->runs.empty(); }

}  // namespace engine
