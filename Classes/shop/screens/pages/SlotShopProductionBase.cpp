/*
 * Lays out one block of a shop page. The size and backdrop come first, since the tiles take their
 * width and height from them; then the tiles are lined up from the left. The title and the reset
 * note hang outside the content size, and getLayoutContentSize() adds their heights for whoever
 * stacks the blocks. Each tile has this block as its delegate, so purchases and late orders both
 * end in updateShop().
 */
#include "shop/screens/pages/SlotShopProductionBase.h"

#include "app/TimeManager.h"
#include "purchase/packs/Offers.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/pages/ShopProductionSlot.h"

using namespace engine;
using Shop::DisplayType;

namespace {

constexpr Size kRow{632, 160}, kColumns{632, 380}, kBanner{632, 229};
constexpr int kColumnCount = 3;
constexpr float kTitleHeight = 66, kResetGap = 5;

constexpr std::pair<ResetType, std::string_view> kResetTexts[] = {
    {ResetType::Daily, "ui_0021_17"}, {ResetType::Weekly, "ui_0021_18"}, {ResetType::Monthly, "ui_0021_19"}};

bool hasColumns(int displayType) { return displayType == DisplayType::Columns || displayType == DisplayType::LinkedColumns; }

}  // namespace

bool SlotShopProductionBase::init()
{
    // A late order comes as an event and not through a tile's popup, so it is led to the same
    // refresh here.
    listen(offers::kLateOrderEvent, [this](const Payload& order) { updateShop(order); });
    return Layout::init();
}

void SlotShopProductionBase::setProductionSlot(const DB::Struct::Shop::BoxData* box)
{
    // A box has no display type of its own. Unlisted leads to the banner size, 632 × 229, without
    // a backdrop. A missing box leaves an empty block of that size, whereas a missing product
    // leaves the block untouched.
    setProductionSlotSize(DisplayType::Unlisted);
    if (box) addTile(getContentSize().width)->setSlotUI(box);
}

void SlotShopProductionBase::setProductionSlot(const DB::Struct::Shop::Product* product)
{
    if (!product) return;
    setProductionSlotSize(product->DisplayType);
    setProductionTitle(product->GroupName);
    // A single product fills the whole width in the row arrangement, even if its display type has
    // columns, and gets no reset note.
    if (isSingle_) return addTile(getContentSize().width)->setSlotUI(product, false);

    const bool isColumn = hasColumns(product->DisplayType);
    for (const auto* member : ShopAssistant::getListByDisPlayGroup(product->ContentType, product->DisplayGroup))
        addTile(getContentSize().width / (isColumn ? kColumnCount : 1))->setSlotUI(member, isColumn);
    if (product->DisplayType == DisplayType::LinkedColumns) setResetText(product->ResetType);
}

void SlotShopProductionBase::setProductionSlotSize(int displayType)
{
    const Size own = displayType == DisplayType::Row ? kRow : hasColumns(displayType) ? kColumns : kBanner;
    // A size set by the caller replaces the one for the display type, and the columns are then
    // divided from it.
    const Size size = productionSize_ != Size{} ? productionSize_ : own;
    setContentSize(size);
    if (displayType == DisplayType::Row)
        ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_huopingezi.png", {.size = size, .border = 30});
    if (!hasColumns(displayType)) return;

    // All three columns are drawn even if the group has fewer products. At a width of 632 their
    // centres are at about 105, 316 and 527.
    for (int i = 1; i <= kColumnCount; ++i) {
        const float x = size.width / kColumnCount * (float(i) - 0.5f);
        ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_huopingezi02.png", {.at = ui::at({x, size.height / 2})});
        ui::addPicture(this, format("res/dev/ui/menu/shop/img/img_shangcheng_huopingezi_%d.png", i), {.at = ui::at({x, 278})});
        // The link icons stand on the two borders between the columns, at 1/3 and 2/3 of the
        // width. Order 1 keeps them above the tiles, which are added later.
        if (displayType == DisplayType::LinkedColumns && i < kColumnCount)
            ui::addPicture(this, "res/dev/ui/common/icon/img/icon_linked_01.png",
                           {.at = ui::atShare({float(i) / kColumnCount, 0.5f}), .order = 1});
    }
}

ShopProductionSlot* SlotShopProductionBase::addTile(float width)
{
    auto* tile = ShopProductionSlot::create();
    tile->setShopDelegate(this);
    tile->setContentSize({width, getContentSize().height});
    // The count is read before the new tile joins the list, so three columns start at 0, about 211
    // and about 421.
    ui::add(this, tile, ui::at(UIPoint::Left, {width * float(tiles_.size()), 0}));
    return tiles_.emplace_back(tile);
}

void SlotShopProductionBase::setProductionTitle(const std::string& key)
{
    // A key whose text is empty counts as no title, so no height is reserved for it either.
    hasTitle_ = !key.empty() && !dbText(key).empty();
    if (!hasTitle_) return;
    auto* ribbon = ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_xiaobiaocaidai02.png",
                                  {.at = ui::at({getContentSize().width / 2, getContentSize().height + 6}, {0.5f, 0})});
    ui::addText(ribbon, dbText(key), {.size = 22, .bold = true, .at = ui::at(UIPoint::Center, {0, 4})});
}

void SlotShopProductionBase::setResetText(int resetType)
{
    for (const auto& [type, key] : kResetTexts) {
        // A reset type outside the table leaves resetText_ null, and the note then adds no height.
        if (int(type) == resetType)
            resetText_ = ui::addText(this, text(key), {.size = 18, .at = ui::at({getContentSize().width - 5, -kResetGap}, {1, 1})});
    }
}

float SlotShopProductionBase::getOffestBottomHeight() const { return resetText_ ? resetText_->getContentSize().height + kResetGap : 0; }

Size SlotShopProductionBase::getLayoutContentSize() const
{
    // Linked columns with a title and a note 22 high take 380 + 66 + 27 = 473.
    return {getContentSize().width, getContentSize().height + (hasTitle_ ? kTitleHeight : 0) + getOffestBottomHeight()};
}

void SlotShopProductionBase::updateShop(const Payload&)
{
    // The payload isn't read to find the product concerned, so all tiles are redrawn.
    for (ShopProductionSlot* tile : tiles_) tile->reloadUI();
}
