#include "purchase/packs/Offers.h"

#include "engine/core/Format.h"
#include "items/data/RewardTriple.h"
#include "net/CommandHandlers.h"
#include "net/V2ErlHttp.h"
#include "net/V2SM.h"
#include "ui/Request.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace offers {

Rewards readRewards(const json::Value& offer)
{
    Rewards rewards;
    for (const auto& entry : json::items(json::member(offer, "Reward"))) {
        if (auto reward = readRewardTriple(entry); reward.ItemCategory != 0) rewards.push_back(std::move(reward));
    }
    return rewards;
}

void ask(int command, Wait wait)
{
    wait == Wait::UnderOverlay ? ui::requestCommand(command) : void(V2SM::getInstance()->sendCommand(command));
}

Subscription onAnswer(int command, Callback<void(const json::Value&)> listener)
{
    return Events::listen(format("rec.http.msg.list%d", command), [listener](const Payload& answer) {
        const json::Document list = json::parse(answer.text());
        listener(GameServer::V2ErlHttp::firstData(list));
    });
}

void grantClaimed(const json::Value& data) { PopupCreator::createRewardPopup(GameServer::commandList(data, "Reward"), {.onTop = true}); }

void removeButton(SideMenu button) { Events::send(MenuEvent::RemoveSideMenu, button); }

}  // namespace offers
