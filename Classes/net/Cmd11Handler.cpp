#include "engine/scene/Events.h"
#include "net/Answers.h"
#include "net/CommandHandlers.h"
#include "partner/DBStructActivity.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace GameServer {
namespace {

using Activities = DBStructActivity;

/// Shows the rewards first, then stores the new state.
template <void (Activities::*handle)(const json::Value&)>
void reward(const json::Value& data)
{
    PopupCreator::createRewardPopup(commandList(data, "Reward"), {.onTop = true});
    give<Activities, handle>(data);
}

void setLottery(const json::Value& data) { Activities::getInstance()->handle11041(commandList(data), false); }

void spinLottery(const json::Value& data)
{
    spendCosts(commandList(data, "Cost"));

    const auto states = json::items(commandList(data));
    const auto draws = states.empty() ? states : json::items(json::member(states[0], "DrawList"));
    const WheelSpin spin{draws.empty() ? 0 : json::getInt(draws[0], "Id")};
    spin.won.add(commandList(data, "Reward"));
    Events::send(ActivityEvent::WheelSpun, &spin);  // before the counts change, for a wheel that turns doesn't show them
    Activities::getInstance()->handle11041(commandList(data), true);
    PopupCreator::createRewardPopup(spin.won.take(), {.onTop = true});  // empty if a wheel has taken them, to show them when it stops
}

/// The draw is claimed before the rewards are shown.
void claimDraw(const json::Value& data)
{
    give<Activities, &Activities::handle11093>(data);
    PopupCreator::createRewardPopup(commandList(data, "Reward"), {.onTop = true});
}

constexpr CommandRow rows[] = {
    {11031, give<Activities, &Activities::handle11031>},
    {11032, reward<&Activities::handle11031>},
    {11041, setLottery},
    {11042, spinLottery},
    {11061, give<Activities, &Activities::handle11061>},
    {11062, reward<&Activities::handle11061>},
    {11071, give<Activities, &Activities::handle11071>},
    {11072, reward<&Activities::handle11071>},
    {11091, give<Activities, &Activities::handle11091>},
    {11092, give<Activities, &Activities::handle11092>},
    {11093, claimDraw},
};

}  // namespace

void Cmd11Handler::recv(int id, const json::Value& data) { runCommand(rows, id, data); }

}  // namespace GameServer
