#include "engine/skeleton/Skeleton.h"
#include "items/screens/PopupRewardItem.h"
#include "items/screens/PriceButton.h"
#include "items/screens/RewardItemSlot.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/PopupShopBase.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr Size kChest{200, 200};
constexpr Color kDarkness{0, 0, 0, 178};

/// The chest that is bought with mileage. It opens in the dark, and then shows its prize.
class PopupShopMileage : public PopupShopBase {
public:
    void closeBack(bool close) override { opening_ ? showRewardPopup() : PopupShopBase::closeBack(close); }

private:
    void setData(const Payload&) override
    {
        box_ = ShopAssistant::getMileageBoxData();
        offer_ = ShopAssistant::getMileageShopBoxData();
        if (box_ && offer_) {
            setContainerBody();
            createRewardItems();
            reloadUI();
        }
        uiReload();
    }

    void setContainerBody()
    {
        reloadBasicPopupUI(text("ui_0129_01"));
        ui::addText(bodyContainer_, dbText(box_->BoxName), {.size = 22, .bold = true, .at = ui::at(UIPoint::TopCenter, {0, -26})});
        bodyWidget_->setContentSize(kChest);
        bodyWidget_->setAnimation(box_->ListAnimRes, "chest");
        bodyWidget_->playAnimation("idle", true);
        bottomText_->setString(text("ui_0129_02"));
        bottomSubText_->setString(text("ui_0129_02_01"));
        bottomSubText_->setAlignment(AlignX::Left, AlignY::Bottom);
    }

    void createRewardItems()
    {
        createContainerBottomRewardSlots(1);
        RewardItemSlot* slot = rewardSlots_.front();
        slot->setItemPicture(box_->ProductIconRes, Custom::Source::UiPath);
        slot->setText(descriptText(box_->PurchaseName + "_02"));
        slot->setName("slot_prizes");
        ui::onTap(slot, [this] { showToolTip(); }, {.inList = true});

        buy_ = createContainerBottomRewardButton();
        buy_->setName("btn_buy");
        ui::onTap(buy_, [this] { buy(); }, {.sound = ui::Sound::Buy});
    }

    void reloadUI()
    {
        PriceButton::show(buy_, {offer_->PriceCategory, offer_->PriceItemId, offer_->Price}, toText(offer_->Price), text("ui_0129_03"));
    }

    void showToolTip()
    {
        UIController::getInstance()->createTooltip(box_->ProductIconRes, Custom::Source::UiPath, dbText(box_->BoxName),
                                                   descriptText(box_->DetailsText), descriptText(box_->DetailsText + "_01"));
    }

    void buy()
    {
        ShopAssistant::buy(Shop::Purchase::of(*offer_), ifAlive(this, [this](const ServerAnswer& result) {
                               if (!isOnScene()) return;
                               prize_ = result.rewards;
                               reloadUI();
                               if (result == Shop::Result::Bought) showActionLayout();
                           }));
    }

    void showActionLayout()
    {
        opening_ = true;
        darkness_ = ui::addBox(getBox(), getArea()->getContentSize(), {.color = kDarkness, .order = UIOrder::Topmost, .name = "darkness"});
        ui::onTap(darkness_, [this] { showRewardPopup(); }, {.sound = ui::Sound::None});

        const Vec2 place = bodyContainer_->getBoundingBox().origin() + bodyWidget_->getBoundingBox().center();
        openChest_ = ui::add(getBox(), CustomUI::create(), ui::at(place), UIOrder::Topmost);
        openChest_->setAnimation(box_->ListAnimRes, "chest");
        openChest_->animCompleteCallback([this](const std::string& animation, const Playback&) {
            if (animation == "open") showRewardPopup();
        });
        openChest_->playAnimation("open", false);
        bodyWidget_->setVisible(false);
    }

    void showRewardPopup()
    {
        if (!std::exchange(opening_, false)) return;
        darkness_->remove();
        openChest_->playAnimation("idle_open", true);
        const Done closeChest = ifAlive(this, [this, chest = Weak<Node>(openChest_)] {
            if (chest) chest->remove();
            bodyWidget_->setVisible(true);
        });
        if (auto* rewards = PopupCreator::createRewardPopup(prize_.take())) return rewards->onExitEvent(closeChest);
        closeChest();
    }

    const DB::Struct::Shop::BoxData* box_ = nullptr;
    const DB::Struct::Shop::ShopBoxData* offer_ = nullptr;
    CustomButton* buy_ = nullptr;
    Layout* darkness_ = nullptr;
    CustomUI* openChest_ = nullptr;
    bool opening_ = false;
    OwedRewards prize_;
};

const PopupClass<PopupShopMileage> popupClass("PopupShopMileage");

}  // namespace
