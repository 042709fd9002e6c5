#pragma once

#include "foundation/Singleton.h"
#include "purchase/packs/Offers.h"

/// Packs that go on sale one after another. The shop sells them; this only keeps the player's progress.
class ChainPackController : public Singleton<ChainPackController> {
public:
    struct Pack {
        int Type = 0;
        int Id = 0;
        int ShopId = 0;
        int Sort = 0;
        int BuyLimit = 0;  ///< on sale if this is the id of the last pack bought
        offers::Rewards Reward;
    };
    enum class State { Bought, OnSale, Locked };

    const std::vector<Pack>& getPacks() const { return packs_; }  ///< in their order
    const Pack* getCfgByShopId(int shopId) const { return find(&Pack::ShopId, shopId); }
    const Pack* getCfgById(int id) const { return find(&Pack::Id, id); }
    State getState(const Pack& pack) const;
    bool isClaimAllRewards() const { return !packs_.empty() && packs_.back().Id == giftId_; }

    static void askBuyInfo(offers::Wait wait = offers::Wait::InBackground);  ///< offers::kBuyInfoEvent follows

    void setCfg(const engine::json::Value& list);  ///< with every login
    void reset() { *this = {}; }

private:
    const Pack* find(int Pack::* member, int value) const;
    void onChainBuyInfoReply(const engine::json::Value& data);

    std::vector<Pack> packs_;
    int giftId_ = 0;
    std::vector<engine::Subscription> listeners_;
};
