#pragma once

#include "purchase/packs/Offers.h"
#include "shop/data/ShopData.h"
#include "ui/popups/PopupInterface.h"

class RewardItemSlot;
struct LoginPack;
class ShopButton;

/// The base of the popups of packs and funds: a layout with a title and a close button, which is updated on its controller's event.
class PopupOffer : public PopupInterface {
protected:
    struct Kind {
        std::string_view layout;
        std::string_view sheet;
        std::string_view changedEvent;
        std::string_view openedLog;
    };
    explicit PopupOffer(const Kind& kind) : PopupInterface({.layout = kind.layout, .sheets = {kind.sheet}}), kind_(kind) {}

    virtual void setUI() = 0;
    virtual void reloadUI() = 0;

    using Product = DB::Struct::Shop::Product;
    static Product* findProduct(int shopId);
    static std::string moneyText(int hundredths);
    static std::string priceText(const Product* product);  ///< empty for null
    static std::string goodsText(const Product* product);  ///< what the purchase brings at once, in addition to the later rewards
    static std::string goodsText(const LoginPack& pack);   ///< after the purchase, the time until the next gift

    static RewardItemSlot* addRewardSlot(engine::Node* holder, const RewardList::Entry& reward, float scale, std::string_view frame = {});
    static void fillHolders(ui::Parts day, int firstHolder, const offers::Rewards& rewards, float scale, std::string_view frame = {});
    static void markClaimed(ui::Parts day, int firstHolder, std::size_t count, bool claimed);
    static void dimRewards(ui::Parts day, int firstHolder, std::size_t count, bool dimmed);
    static ShopButton* addBuyButton(engine::Node* holder, Done bought);
    static void setProduct(ShopButton* button, int shopId);  ///< hides the button if the shop has no such product

    /// The button that buys a pack, and later claims its days. `waits` says that a day can be claimed.
    static void setPackButton(engine::Widget* button, const Product* product, bool isBought, bool waits, engine::Callback<void()> action);

private:
    void createUI() final;

    Kind kind_;
};
