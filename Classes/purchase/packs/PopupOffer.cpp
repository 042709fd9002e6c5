/*
 * Gives the offer popups their common life cycle and the helpers for prices, reward slots and
 * buttons. createUI() is final and calls the derived class's setUI() and reloadUI(); the helpers
 * are static and keep nothing between calls, so a popup passes in the parts, product and state
 * each time.
 */
#include "purchase/packs/PopupOffer.h"

#include "app/EventLogManager.h"
#include "app/TimeManager.h"
#include "data/DataHelper.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PriceButton.h"
#include "items/screens/RewardItemSlot.h"
#include "purchase/packs/FirstChargeRewardController.h"
#include "shop/data/ShopAssistant.h"
#include "shop/data/ShopDB.h"
#include "shop/screens/ShopButton.h"
#include "ui/UIHelper.h"

using namespace engine;

namespace {

// Holders are numbered from 1 in the layout. The result has a null root if the layout has no such
// holder, so callers check it.
ui::Parts holderOf(ui::Parts day, std::size_t number) { return day.getPartsRoot()->getChild(format("ph_reward_%d", int(number))); }

}  // namespace

void PopupOffer::createUI()
{
    onTap("btn_close", [this] { closePopup(); });
    // setUI() must come first, because it binds the parts that reloadUI() writes to.
    setUI();
    reloadUI();
    listen(kind_.changedEvent, [this](const Payload&) { reloadUI(); });
    logDeed(kind_.openedLog);
}

PopupOffer::Product* PopupOffer::findProduct(int shopId) { return DB::table<DB::ShopDB>().getShopDataById(shopId); }

std::string PopupOffer::moneyText(int hundredths) { return text("ui_rmb", hundredths / 100.0); }

std::string PopupOffer::priceText(const Product* product) { return product ? ShopButton::priceText(*product) : std::string(); }

std::string PopupOffer::goodsText(const Product* product)
{
    std::string goods;
    // The type is checked before the cast below, as only a Special product has a PackageGrouping.
    if (!product || product->BuyType != Shop::BuyType::Special) return goods;
    for (const auto* item : ShopAssistant::getListPackageItem(static_cast<const DB::ShopDB::Special*>(product)->PackageGrouping)) {
        const auto* view = UserResourceManager::getInstance()->getItemViewData(item->ItemCategory, item->PackageItemId);
        goods += format("%s%s x%d", goods.empty() ? "" : ", ", dbText(view->Name), item->Quantity);
    }
    return goods.empty() ? goods : text("ui_offer_goods", goods);
}

std::string PopupOffer::goodsText(const LoginPack& pack)
{
    const auto* packs = FirstChargeRewardController::getInstance();
    if (!packs->isUnlockType(pack.type)) return goodsText(findProduct(pack.shopId));
    const auto left = packs->getSecondsToNextGift(pack.type);
    return left == 0 ? std::string() : text("ui_login_pack_next", TimeManager::getInstance()->getTimeString(left));
}

RewardItemSlot* PopupOffer::addRewardSlot(Node* holder, const RewardList::Entry& reward, float scale, std::string_view frame)
{
    auto* slot = RewardItemSlot::create();
    slot->setButton(frame.empty() ? "res/dev/ui/common/base/img/img_slot_inventory_01.png" : frame);
    slot->setScale(scale);
    ui::add(holder, slot);
    slot->setData(reward);
    return slot;
}

// Reward 0 goes into firstHolder, reward 1 into the next: from holder 3, two rewards land in
// ph_reward_3 and ph_reward_4. Rewards without a holder are skipped. Slots are added without
// removing earlier ones, so fill a row only once.
void PopupOffer::fillHolders(ui::Parts day, int firstHolder, const offers::Rewards& rewards, float scale, std::string_view frame)
{
    for (std::size_t index = 0; index < rewards.size(); ++index) {
        if (Node* holder = holderOf(day, firstHolder + index).getPartsRoot()) addRewardSlot(holder, rewards[index], scale, frame);
    }
}

void PopupOffer::markClaimed(ui::Parts day, int firstHolder, std::size_t count, bool claimed)
{
    for (std::size_t index = 0; index < count; ++index) {
        if (auto holder = holderOf(day, firstHolder + index); holder.getPartsRoot()) holder.showPart("claimed", claimed);
    }
}

void PopupOffer::dimRewards(ui::Parts day, int firstHolder, std::size_t count, bool dimmed)
{
    for (std::size_t index = 0; index < count; ++index) {
        if (Node* holder = holderOf(day, firstHolder + index).getPartsRoot()) ui::setGray(holder, dimmed);
    }
}

ShopButton* PopupOffer::addBuyButton(Node* holder, Done bought)
{
    auto* button = ui::add(holder, ShopButton::create());
    button->setName("btn_buy");
    // Any result other than 0 leaves the popup as it is.
    button->setBuyCallback([bought](int result) {
        if (result == 0) bought();
    });
    ui::onTap(button, [button] { button->buy(); }, {.pays = true});
    return button;
}

void PopupOffer::setProduct(ShopButton* button, int shopId)
{
    auto* product = findProduct(shopId);
    button->setVisible(product != nullptr);
    if (!product) return;
    button->setData(product);
    button->initButtonTexture("res/dev/ui/common/button/img/img_btn_b_01.png");
    button->setFontSize(28);
}

void PopupOffer::setPackButton(Widget* button, const Product* product, bool isBought, bool waits, Callback<void()> action)
{
    // The reason a tap can't go through. With a product it comes from whyTooDear(); without one,
    // the pack is either bought with no day to claim now, or not in the shop. A waiting day
    // overrides it with an empty reason, and the tap then isn't marked as paying.
    const std::string whyOff = product ? ShopButton::whyTooDear(*product) : text(isBought ? "ui_0081_09" : "ui_0021_16");
    PriceButton::onTap(button, waits ? "" : whyOff, std::move(action), {.sound = ui::Sound::Buy, .pays = !waits});
    UIHelper::setNotice(button, waits);
}
