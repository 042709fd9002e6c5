#include "engine/scene/Events.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"
#include "net/CommandHandlers.h"
#include "partner/BreltController.h"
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
    PopupCreator::createRewardPopup(commandList(data, "Reward"), false, true);
    give<Activities, handle>(data);
}

void setLottery(const json::Value& data) { Activities::getInstance()->handle11041(commandList(data), false); }

void spinLottery(const json::Value& data)
{
    BreltController::getInstance()->setNewPresentReward(data);
    for (const auto& entry : json::items(commandList(data, "Cost"))) {
        const Reward cost(entry);
        // Plain digits stay exact; a large number keeps only seven.
        auto* resources = UserResourceManager::getInstance();
        const int exact = toInt(cost.quantity);
        if (toText(exact) == cost.quantity) {
            resources->subUserRes(cost.itemId, cost.category, exact);
        } else {
            resources->subUserRes(cost.itemId, cost.category, FloatsInteger(cost.quantity));
        }
    }
    Activities::getInstance()->handle11041(commandList(data), true);
    Events::send(ActivityEvent::WheelSpun);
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
    {11093, reward<&Activities::handle11093>},
};

}  // namespace

void Cmd11Handler::recv(int id, const json::Value& data) { runCommand(rows, id, data); }

}  // namespace GameServer
