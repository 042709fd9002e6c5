#include "shop/screens/PopupShopDetail.h"

#include "data/Rows.h"
#include "items/screens/RewardItemSlot.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/ShopButton.h"
#include "shop/screens/ValueBadge.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using namespace DB::Struct::Shop;
using ::Shop::BuyType;

namespace {

const PopupClass<PopupShopDetail> popupClass("PopupShopDetail");

constexpr Size kPicture{150, 150};
constexpr Size kButtonOfSeveral{140, 44};
constexpr float kAdInfoHeight = 60;  // below the button

}  // namespace

void PopupShopDetail::show(const Payload& record, ShopUpdateDelegate* delegate)
{
    auto* popup = dynamic_cast<PopupShopDetail*>(PopupCreator::createPopup("PopupShopDetail", record));
    if (popup) popup->setShopDelegate(delegate);
}

std::string PopupShopDetail::pictureOf(Node* user, const Product& product)
{
    if (product.ProductIconRes.empty()) return std::string(Custom::kBlankPicture);
    return Custom::resolvePicture(user, product.ProductIconRes,
                                  product.BuyType == BuyType::HeroStone ? Custom::Source::File : Custom::Source::UiPath);
}

void PopupShopDetail::setData(const Payload& record)
{
    const auto* contract = record.as<Contract>();
    const Product* product = contract ? contract->Info : record.as<const Product>();
    if (!product) return uiReload();

    if (contract) {
        showSingle(*product, descriptText(product->QuantityText));
        createContainerBottomRewardShopButton(*product)->setData(contract);
    } else if (product->BuyType == BuyType::Normal && product->ContentType != ::Shop::ContentType::Pass) {
        showGroup(*product);
    } else {
        if (product->BuyType == BuyType::Special) showPackage(static_cast<const ShopSpecialData&>(*product));
        if (product->BuyType == BuyType::HeroStone) showSingle(*product, text("data_0049_02", product->Quantity));
        if (product->BuyType == BuyType::Normal) showSingle(*product, descriptText(product->QuantityText, product->Quantity));
        createContainerBottomRewardShopButton(*product)->setData(product);
    }
    setContainerBody(*product);
    uiReload();
}

void PopupShopDetail::setContainerBody(const Product& product)
{
    ui::addText(bodyContainer_, dbText(product.ProductName), {.size = 22, .bold = true, .at = ui::at(UIPoint::TopCenter, {0, -26})});
    ui::addPicture(bodyContainer_, pictureOf(this, product), {.fit = kPicture, .at = ui::at(UIPoint::Center, {0, 48})});
    const bool hasNumber = product.BuyType != BuyType::Contract;
    bottomText_->setString(hasNumber ? descriptText(product.DetailsText, product.Quantity) : descriptText(product.DetailsText));
}

/// Shows a slot and a button for each product of its purchase group.
void PopupShopDetail::showGroup(const Product& product)
{
    const auto group = ShopAssistant::getListByPurchaseGroup(product.ContentType, product.PurchaseGroup);
    const int count = int(group.size());
    createContainerBottomRewardSlots(count);
    for (std::size_t i = 0; i < group.size(); ++i) {
        const Product& member = *group[i];
        setRewardItemSlot(i, member.ItemCategory, member.ShopItemId, descriptText(member.QuantityText, member.Quantity), member.Value);
        if (count > 1) rewardSlots_[i]->setScale(0.8f);
        ShopButton* button = createContainerBottomRewardShopButton(member, count, rewardSlots_[i]->getBoundingBox().center().x);
        if (count > 1) button->setContentSize(kButtonOfSeveral);
        if (count == 1 && member.PriceCategory == ::Shop::PriceCategory::Ad) {
            const Size panel = bottomBackground_->getContentSize();
            button->setPositionY(kAdInfoHeight);
            ui::setSlices(bottomBackground_, {panel.width, panel.height - kAdInfoHeight}, 30);
        }
        button->setData(&member);
    }
}

void PopupShopDetail::showPackage(const ShopSpecialData& product)
{
    const auto items = DB::sortedBy(ShopAssistant::getListPackageItem(product.PackageGrouping), &PackageItemData::Id);
    createContainerBottomRewardSlots(int(items.size()));
    for (std::size_t i = 0; i < items.size(); ++i)
        setRewardItemSlot(i, items[i]->ItemCategory, items[i]->PackageItemId, toText(items[i]->Quantity), {});
}

void PopupShopDetail::showSingle(const Product& product, const std::string& quantity)
{
    createContainerBottomRewardSlots(1);
    setRewardItemSlot(0, product.ItemCategory, product.ShopItemId, quantity, product.Value);
}

void PopupShopDetail::setRewardItemSlot(std::size_t place, int category, int itemId, const std::string& quantity, const std::string& value)
{
    rewardSlots_[place]->setData(category, itemId, quantity);
    if (auto* badge = addValueBadge(rewardSlots_[place], value, ui::at(UIPoint::OnTopRight, {0, -28}))) badge->setScale(0.7f);
}
