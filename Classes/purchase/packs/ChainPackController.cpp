#include "purchase/packs/ChainPackController.h"

#include "app/Reset.h"
#include "menu/SideMenuOffer.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kBuyInfo = 11003;

const ResetAtRestart atRestart(Reset::Managers, [] { ChainPackController::getInstance()->reset(); });
const SideMenuOffer offer(SideMenu::ChainPack, [] {
    const auto* chain = ChainPackController::getInstance();
    return !chain->getPacks().empty() && !chain->isClaimAllRewards();
});

}  // namespace

void ChainPackController::setCfg(const json::Value& list)
{
    packs_.clear();
    for (const auto& pack : json::items(list)) {
        const auto read = [&](const char* name) { return json::getInt(pack, name); };
        packs_.push_back({read("Type"), read("Id"), read("ShopId"), read("Sort"), read("BuyLimit"), offers::readRewards(pack)});
    }
    std::ranges::stable_sort(packs_, {}, &Pack::Sort);

    if (!listeners_.empty()) return;
    listeners_.push_back(offers::onAnswer(kBuyInfo, [this](const json::Value& data) { onChainBuyInfoReply(data); }));
    listeners_.push_back(Events::listen(offers::kLateOrderEvent, [](const Payload&) { askBuyInfo(); }));
    askBuyInfo();
}

void ChainPackController::askBuyInfo(offers::Wait wait) { offers::ask(kBuyInfo, wait); }

void ChainPackController::onChainBuyInfoReply(const json::Value& data)
{
    const auto entries = json::items(json::member(data, "List"));
    giftId_ = entries.empty() ? 0 : json::getInt(entries[0], "GiftId");
    Events::send(offers::kBuyInfoEvent);
    if (isClaimAllRewards()) offers::removeButton(SideMenu::ChainPack);
}

ChainPackController::State ChainPackController::getState(const Pack& pack) const
{
    return pack.BuyLimit == giftId_ ? State::OnSale : pack.BuyLimit < giftId_ ? State::Bought : State::Locked;
}

const ChainPackController::Pack* ChainPackController::find(int Pack::* member, int value) const
{
    const auto pack = std::ranges::find(packs_, value, member);
    return pack == packs_.end() ? nullptr : &*pack;
}
