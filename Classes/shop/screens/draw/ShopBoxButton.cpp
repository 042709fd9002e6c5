#include "shop/screens/draw/ShopBoxButton.h"

#include "app/EventLogManager.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PriceButton.h"
#include "shop/data/ShopAssistant.h"
#include "ui/Screen.h"

using namespace engine;
using Shop::BoxType;
using Shop::PriceCategory;

namespace {

/// The last digit of an option's Sorting.
enum SlotKind { Single = 1, Ten = 2, TicketsOnly = 5 };
constexpr int kPaidWithTickets = 2;

// By BtnDispPosType and BtnTextureType, counted from 1.
constexpr Vec2 kPlaces[] = {{201.6f, 294.4f}, {518.4f, 294.4f}, {360, 153.6f}};
constexpr Vec2 kOffScreen{9999, 9999};
constexpr int kLooks[] = {ButtonLook::Green + ButtonLook::Biggest, ButtonLook::Yellow + ButtonLook::Biggest,
                          ButtonLook::Green + ButtonLook::Long, ButtonLook::Yellow + ButtonLook::Long};

int slotKind(const ShopBoxButton::Option& option) { return option.Sorting % 10; }
UserResourceManager& purse() { return *UserResourceManager::getInstance(); }

}  // namespace

ShopBoxButton* ShopBoxButton::create(const Option& option)
{
    auto* button = make<ShopBoxButton>();
    button->option_ = &option;
    return button;
}

bool ShopBoxButton::canRepeat(const Option& option)
{
    return slotKind(option) == Single || slotKind(option) == Ten || slotKind(option) == TicketsOnly;
}

Vec2 ShopBoxButton::getShopPosition() const
{
    return option_->BtnDispPosType >= 1 && option_->BtnDispPosType <= 3 ? kPlaces[option_->BtnDispPosType - 1] : kOffScreen;
}

int ShopBoxButton::usedTicketCount() const
{
    const auto* ticket = ShopAssistant::getBoxTicketData(option_->BoxType);
    if (!ticket || !canRepeat(*option_)) return 0;
    const int count = purse().getUserResCnt(ticket->TicketItemId, ItemCategory::Ticket);
    return slotKind(*option_) == Ten && count < 10 ? 0 : count;
}

int ShopBoxButton::priceCategory() const { return usedTicketCount() > 0 ? PriceCategory::Ticket : option_->PriceCategory; }

// --- What it shows

void ShopBoxButton::setData(int look)
{
    const int own = option_->BtnTextureType >= 1 && option_->BtnTextureType <= 3 ? option_->BtnTextureType : 4;
    initButtonTexture(look != 0 ? look : kLooks[own - 1]);
    setSortUI(look != 0 || own <= 2 ? SortUI::LEFT_RIGHT : SortUI::MIDDLE);
    setHeightPercent(0.6f);
    setFontSize(30);

    if (priceCategory() == PriceCategory::Ticket)
        setTicketButtonUI();
    else if (priceCategory() == PriceCategory::Ad)
        setAdvButtonUI();
    else
        setNormalButtonUI();
    if (priceCategory() != PriceCategory::Ad) ui::place(addText(this, "lbl_count", getInfo(), 22), ui::at(UIPoint::OnBottom, {0, -4}));
    setVisible(slotKind(*option_) != TicketsOnly || usedTicketCount() > 0);
}

std::string ShopBoxButton::getInfo() const { return text("ui_draw_count", option_->BuyQuantity); }

void ShopBoxButton::setNormalButtonUI()
{
    setSpriteFrame(purse().getItemIconPath(option_->PriceCategory, option_->PriceItemId), Custom::Source::File);
    setString(text(option_->PriceLabel));
    const bool canPay = Payment::canAfford({{option_->PriceCategory, option_->PriceItemId, option_->Price}});
    PriceButton::setObstacle(this, canPay ? "" : PriceButton::notEnough(option_->PriceCategory));
}

void ShopBoxButton::setTicketButtonUI()
{
    if (const auto* ticket = ShopAssistant::getBoxTicketData(option_->BoxType)) {
        setSpriteFrame(purse().getItemIconPath(ItemCategory::Ticket, ticket->TicketItemId), Custom::Source::File);
        setString(text("data_0049_06", option_->BuyQuantity, usedTicketCount(), option_->BuyQuantity));
    }
    const bool canPay = usedTicketCount() >= std::max(option_->BuyQuantity, 1);
    PriceButton::setObstacle(this, canPay ? "" : PriceButton::notEnough(ItemCategory::Ticket));
}

/// The ad button has its own messages about its cool-down and its limit.
void ShopBoxButton::setAdvButtonUI()
{
    setAdButton(option_->RewardType);
    const auto* ad = AdController::getInstance()->getAdDataByType(option_->RewardType);
    if (!ad || !ad->isUsedUp()) return;
    resetCoolTimeUI();
    setString(text("ui_0059_03"));
    setAdButtonInfo(text("ui_0058_11"), 22, {}, 1);
}

// --- Buying

void ShopBoxButton::buy()
{
    sendEventLog();
    const int category = priceCategory();
    auto purchase = Shop::Purchase::of(*option_);
    purchase.priceCategory = category;
    if (category == PriceCategory::Ticket) purchase.payType = kPaidWithTickets;
    ShopAssistant::buy(purchase, ifAlive(this, [this, category](int result) {
                           if (!isOnScene()) return;
                           if (result != Shop::Result::Failed && category == PriceCategory::Ad) setAdViewType(AdViewType::Used);
                           buyResultCallback(result);
                       }));
}

void ShopBoxButton::sendEventLog() const
{
    const auto log = [](const std::string& name, std::string_view action, int count, int rubies) {
        EventLogManager::getInstance()->send(name);
        logDeed(action, {{"draw_count", count}, {"draw_diamond", rubies}});
    };
    const int count = option_->BuyQuantity == 10 ? 10 : 1;
    const int rubies = usedTicketCount() > 0 ? 0 : option_->Price;
    const int type = option_->BoxType;
    if (type == BoxType::PickUp) log(format("summon_pickup_%d", count), "act_draw_up", count, rubies);
    if (type == BoxType::HighGrade) log("summon_5star", "act_draw_ssr", 1, 0);
    if (type == BoxType::Item || type == BoxType::Hero) log(format("summon_ruby_%d", count), "act_draw_normal", count, rubies);
}
