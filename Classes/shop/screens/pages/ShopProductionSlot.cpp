/*
 * Draws a summon box or a product as a tile and opens the matching popup on a tap. A box is drawn
 * once. A product is kept in product_, and reloadUI() clears the tile and builds it anew from the
 * record's present counts, so a purchase needs no other update. The details popup receives
 * delegate_, through which the owner of the tile can hear of the purchase.
 */
#include "shop/screens/pages/ShopProductionSlot.h"

#include "app/LanguageManager.h"
#include "engine/skeleton/Skeleton.h"
#include "hero/model/Heroes.h"
#include "items/data/Items.h"
#include "shop/screens/PopupShopDetail.h"
#include "shop/screens/ShopButton.h"
#include "shop/screens/ValueBadge.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/UIHelper.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using Shop::BuyType;
using Shop::PriceCategory;

namespace {

constexpr Color kMileageColor{251, 201, 0};
constexpr Color kSoldOutShade{0, 0, 0, 130};
constexpr float kRowPictureX = 90, kRowTextX = 178;
constexpr float kColumnPictureY = 278;

}  // namespace

void ShopProductionSlot::setSlotUI(const DB::Struct::Shop::BoxData* box)
{
    setName(format("box_%d", box->Id));
    // The tap keeps the bare pointer, so the record has to outlive the tile.
    onTap([box] { PopupCreator::createPopup("PopupShopCard", box); });

    // Measured from the tile's centre: at a height of 229 the title sits at -88.5, which is 26
    // above the lower edge. A bone named title_bg in the animation takes precedence, so that the
    // ribbon lands on the place drawn for it.
    Vec2 title{0, -getContentSize().height / 2 + 26};
    if (auto* banner = Skeleton::create(box->ListAnimRes)) {
        ui::add(this, banner)->play({}, true);
        if (banner->hasBone("title_bg")) title = {banner->getBone("title_bg").x, banner->getBone("title_bg").y};
    }
    auto* ribbon = ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_xiaobiaocaidai01.png",
                                  {.at = ui::at(UIPoint::Center, title + Vec2{0, 10})});
    ui::addText(ribbon, dbText(box->BoxName), {.size = 22, .bold = true, .at = ui::at(UIPoint::Center, {0, 4}), .name = "title"});
}

void ShopProductionSlot::setSlotUI(const DB::Struct::Shop::Product* product, bool isColumn)
{
    product_ = product;
    isColumn_ = isColumn;
    setName(format("product_%d", product->Id));
    reloadUI();
}

void ShopProductionSlot::reloadUI()
{
    // The tile of a summon box has no product and stays as it is, so an owner may call this for
    // its tiles without telling them apart.
    if (!product_) return;
    removeAll();
    const auto [width, height] = getContentSize();
    const Vec2 middle = isColumn_ ? Vec2{width / 2, kColumnPictureY} : Vec2{kRowPictureX, height / 2};
    // A row's picture follows the height, 120 for a row of 160; a column's is fixed.
    const float side = isColumn_ ? 140 : height * 0.75f;
    ui::addPicture(this, PopupShopDetail::pictureOf(this, *product_), {.fit = {side, side}, .at = ui::at(middle)});

    if (isColumn_) {
        const auto addLine = [&, width = width](const std::string& line, float size, float y, float room) {
            ui::addText(this, line,
                        {.size = size,
                         .area = {width - 40, room},
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::at({width / 2, y})});
        };
        addLine(caption(), 22, 160, 34);
        addLine(descriptText(product_->ProductText), 18, 110, 60);
    } else {
        ui::addText(this, caption(),
                    {.size = 24,
                     .area = {width - kRowTextX - 90, height * 0.5f},
                     .alignY = AlignY::Center,
                     .at = ui::at({kRowTextX, height * 0.66f}, {0, 0.5f})});
    }
    addPrice(isColumn_ ? ui::at(UIPoint::BottomCenter, {0, 19}) : ui::at(UIPoint::BottomRight, {-23, 19}));
    addMileage(isColumn_ ? ui::at({16, 178}, {0, 0}) : ui::at({kRowTextX, 22}, {0, 0}));
    addValueBadge(this, product_->Value, ui::at(UIPoint::TopRight, {-4, -4}), product_->isSoldOut());

    onTap([this] { open(); });
    // This asks the record and not the tile's own isSoldOut(). Stones of a hero whom the player
    // lacks are therefore neither shaded nor stamped, and they stay open to taps, so that open()
    // can explain why they can't be bought.
    if (!product_->isSoldOut()) return;
    // Added after the picture, texts and price so that it darkens them, and before the stamp so
    // that the stamp stays bright.
    ui::addBox(this, {width - 16, height - 10}, {.color = kSoldOutShade, .name = "spSlotBgDisabled"});
    auto* stamp = ui::addPicture(this, "res/dev/ui/menu/shop/img/img_soldout_stamp_01.png",
                                 {.at = ui::at(middle + Vec2{0, -10}), .name = "spSoldOut"});
    ui::addText(stamp, text("ui_shop_sold_out"),
                {.size = 24, .bold = true, .area = stamp->getContentSize() * 0.85f, .align = AlignX::Center, .alignY = AlignY::Center});
    stamp->setRotation(-12);
    setTouchEnabled(false);
}

std::string ShopProductionSlot::caption() const
{
    const bool isHeroStone = product_->BuyType == BuyType::HeroStone;
    std::string caption = dbText(product_->ProductName);
    // Shows what is left out of the limit: 2 bought of 5 gives (3/5). More bought than the limit
    // allows still gives 0, not a negative number.
    if (isHeroStone || product_->BuyType == BuyType::Special)
        caption += format(" (%d/%d)", std::max(product_->SellCount - product_->BuyCount, 0), product_->SellCount);
    return isHeroStone ? caption + "\n" + text("data_0049_02", product_->Quantity) : caption;
}

void ShopProductionSlot::addPrice(const ui::Place& place)
{
    auto* plate = ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_huopingezi_jiage.png", {.at = place, .name = "price"});
    const Size room = plate->getContentSize();
    const std::string icon = ShopButton::priceIcon(*product_);
    const bool isFree = product_->PriceCategory == PriceCategory::Free;  // the picture already says so
    // The icon of a free product is wider and takes the middle of the plate. Any other stands at
    // the left, and the price moves 16 to the right to make room for it.
    if (!icon.empty())
        ui::addPicture(plate, icon, {.fit = {isFree ? 84.f : 50.f, 36}, .at = ui::at({isFree ? room.width / 2 : 36, room.height / 2 + 2})});
    auto* price = ui::addText(plate, isFree ? "" : ShopButton::priceText(*product_),
                              {.size = 22, .at = ui::at(UIPoint::Center, {icon.empty() ? 0.f : 16.f, 2})});
    // With an icon, 92 of the plate's width is kept from the text; without one, 24 is enough for
    // the margins. On a plate 200 wide, that leaves 108 or 176.
    ui::fitLine(price, room.width - (icon.empty() ? 24 : 92));
    if (product_->PriceCategory == PriceCategory::Money) price->setFont(LanguageManager::getInstance()->getPriceFont(PriceCategory::Money));
    UIHelper::setNotice(plate, isWorthNotice());
}

/// Whether it is free right now.
bool ShopProductionSlot::isWorthNotice() const
{
    // This also covers stones of a missing hero, so the tile doesn't call attention to something
    // the player can't take.
    if (isSoldOut()) return false;
    if (product_->PriceCategory != PriceCategory::Ad) return product_->PriceCategory == PriceCategory::Free;
    const auto* ad = AdController::getInstance()->getAdDataByType(product_->RewardType);
    // An ad counts as free only while it is known to the controller, has views left and its
    // waiting time is over.
    return ad && !ad->isUsedUp() && ad->CoolTimeOver;
}

void ShopProductionSlot::addMileage(const ui::Place& place)
{
    if (product_->Mileage == 0) return;
    constexpr Size kIcon{36, 36};
    auto* badge = ui::addBox(this, kIcon, {.at = place, .name = "btn_mileage_info"});
    ui::addPicture(badge, "res/dev/ui/menu/shop/img/img_shangcheng_icon_vip.png", {.at = UIPoint::Left});
    auto* points = ui::addText(badge, text("ui_buy_get_mileage", toText(product_->Mileage)),
                               {.size = 20, .color = kMileageColor, .at = ui::at(UIPoint::Left, {kIcon.width, 0})});
    badge->setContentSize({kIcon.width + points->getContentSize().width, kIcon.height});  // next to it, a tap reaches the tile
    ui::onTap(badge, [] { UIController::getInstance()->createItemTooltip(ItemCategory::Ticket, ItemId::MileageTicket, true); });
}

bool ShopProductionSlot::lacksHero() const
{
    if (product_->BuyType != BuyType::HeroStone) return false;
    const auto* hero = heroes::find(product_->ShopItemId);
    // An id that belongs to no known hero is treated like a hero the player doesn't own.
    return !hero || !hero->isOwned();
}

// Without a product, as on a summon box, the answer is false.
bool ShopProductionSlot::isSoldOut() const { return product_ && (product_->isSoldOut() || lacksHero()); }

void ShopProductionSlot::onTap(Callback<void()> action)
{
    ui::onTap(this, std::move(action), {.inList = true});
    // The touch goes on to what lies behind the tile, so a drag that begins here can still scroll
    // a list or turn the menu.
    setSwallowTouches(false);
}

void ShopProductionSlot::open()
{
    // Comes before the details popup, because for these stones the record itself may still have
    // some left to sell.
    if (lacksHero()) return SimpleNotification::showNoti(text("ui_0024_06"));
    PopupShopDetail::open(product_, delegate_.get());
}
