#include "purchase/packs/Offers.h"

#include "engine/core/Format.h"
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
        const auto triple = json::items(entry);
        if (triple.size() < 3 || !triple[0].IsInt() || !triple[1].IsInt() || !triple[2].IsInt()) continue;
        rewards.push_back({.ItemCategory = triple[0].GetInt(), .ItemId = triple[1].GetInt(), .Quantity = toText(triple[2].GetInt())});
    }
    return rewards;
}

void ask(int command, bool isAwaited) { isAwaited ? ui::requestCommand(command) : void(V2SM::getInstance()->sendCommand(command)); }

Subscription onAnswer(int command, Callback<void(const json::Value&)> listener)
{
    return Events::listen(format("rec.http.msg.list%d", command), [listener](const Payload& answer) {
        const json::Document list = json::parse(answer.text());
        listener(GameServer::V2ErlHttp::firstData(list));
    });
}

void grantClaimed(const json::Value& data) { PopupCreator::createRewardPopup(GameServer::commandList(data, "Reward"), false, true); }

void removeButton(SideMenu button) { Events::send(MenuEvent::RemoveSideMenu, button); }

}  // namespace offers
