/*
 * Builds the frame that popups for shop products have in common: a body with a picture, a name and
 * a sideways reward view, above a bottom part with two texts and room for a button. createUI makes
 * the containers that the other methods fill, so it has to run first. uiReload measures the texts,
 * gives the box its height and then places the parts, so it belongs after the texts are set or
 * changed. The result of a purchase goes from the shop button to shopDelegate_.
 */
#include "shop/screens/PopupShopBase.h"

#include "engine/ui/ScrollView.h"
#include "items/screens/RewardItemSlot.h"
#include "shop/screens/ShopButton.h"
#include "ui/widgets/FirstTouches.h"

using namespace engine;

namespace {

constexpr float kBoxWidth = 568;
constexpr Size kBody{511.2f, 399};
constexpr Size kBottom{511.2f, 280};
// Leaves the 20 on each side that uiRelaodPosition uses as the texts' left offset: 20 + 471.2 + 20
// = 511.2.
constexpr Size kBottomText{kBottom.width - 40, kBottom.height};
constexpr Size kRewardView{kBody.width - 12, 135};
constexpr Size kButton{274, 72};
constexpr float kSlotStep = 150;
constexpr float kFirstSlotShare[] = {0.5f, 0.365f, 0.21f};  // of the view's width, for one to three slots; more scroll

constexpr std::string_view kSlotPicture = "res/dev/ui/menu/shop/img/img_shangcheng_tips_wupingezi.png";

void dressButton(CustomButton* button, CustomButton::SortUI sort)
{
    button->initButtonTexture("res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png");
    button->loadTextureDisabled("res/dev/ui/common/button/img/but_gongyong_changyonganniu_hui.png");
    button->setSortUI(sort);
    button->setSlices({});
    button->setContentSize(kButton);
}

// A missing label and an empty one both give 0, which uiReloadContentBodySize takes as "no such
// text", so it leaves that label's area alone.
float heightOf(const Text* label) { return label && !label->getString().empty() ? label->getContentSize().height : 0; }

}  // namespace

PopupShopBase::PopupShopBase()
    : ReportingPopup({.sheets = {"res/dev/ui/menu/sheet_menu_party.plist", "res/dev/ui/menu/sheet_menu_shop.plist"},
                      .dimming = 0.75f,
                      .box = {kBoxWidth, 500}})
{
}

// The background event is on exactly when touchAction_ is off, so the two should only be changed
// together, through this method.
void PopupShopBase::setTouchAction(bool playing)
{
    touchAction_ = playing;
    enabledBackgroundEvent(!playing);
}

void PopupShopBase::createUI()
{
    reloadBasicPopupUI(text("ui_0042"));
    createContainerBody();
    createContainerBottom();
    cornerButton_ = createCloseButton2();
    ui::ignoreDoubleTap(getOrder());  // on a product that stands where the popup has its price
}

void PopupShopBase::createContainerBody()
{
    bodyContainer_ = ui::addBox(getBox(), kBody, {.at = UIPoint::TopCenter});
    ui::addPicture(bodyContainer_, "res/dev/ui/menu/shop/img/img_shangcheng_tips_bj.png", {.at = UIPoint::TopCenter});
    ui::addPicture(bodyContainer_, "res/dev/ui/menu/shop/img/img_shangcheng_xiaobiaocaidai01.png",
                   {.at = ui::at(UIPoint::TopCenter, {0, -20})});
    ui::addPicture(bodyContainer_, "res/dev/ui/menu/shop/img/img_shangcheng_tips_bj_touying.png",
                   {.at = ui::at(UIPoint::TopCenter, {0, -170}), .name = "iconBg"});

    bodyWidget_ = ui::add(bodyContainer_, CustomUI::create(), UIPoint::TopCenter);
    bodyWidget_->setFontSize(22);
    bodyWidget_->setTextHorizontalAlign(AlignX::Center);
    bodyWidget_->ignoreTextContentAreaSize(true);
    bodyWidget_->setTextContentAreaSize(kBody);

    rewardView_ = ui::addScroll(bodyContainer_, kRewardView, {.sideways = true, .at = ui::at(UIPoint::BottomCenter, {0, 15})});
}

void PopupShopBase::createContainerBottom()
{
    bottomContainer_ = ui::addBox(getBox(), kBottom, {.at = UIPoint::BottomCenter});
    bottomBackground_ = ui::addPicture(bottomContainer_, "res/dev/ui/menu/shop/img/img_shangcheng_tips_bj02.png",
                                       {.size = {kBottom.width, 176}, .border = 30, .at = UIPoint::TopCenter});
    bottomText_ = ui::addText(bottomContainer_, "", {.size = 22, .area = kBottomText, .align = AlignX::Left, .at = UIPoint::TopLeft});
    bottomSubText_ = ui::addText(bottomContainer_, "", {.size = 20, .area = kBottomText, .align = AlignX::Left, .at = UIPoint::BottomLeft});
}

void PopupShopBase::createContainerBottomRewardSlots(int count)
{
    // Slots are made once: a later call does nothing, even with another count. The first call
    // empties the reward view, so it has to come before any shop buttons are put there.
    if (count <= 0 || !rewardSlots_.empty()) return;
    rewardView_->removeAll();
    for (int i = 0; i < count; ++i) rewardSlots_.emplace_back(RewardItemSlot::create())->setButton(kSlotPicture);

    const float slotWidth = rewardSlots_.front()->getContentSize().width;
    const bool scrolls = count > int(std::size(kFirstSlotShare));
    // From four slots on, the inside grows with the count: four need 3 * 150 + 20 = 470 plus the
    // width of one slot. Up to three fit the view, and the inside is just as wide as it.
    rewardView_->setInnerSize({scrolls ? float(count - 1) * kSlotStep + slotWidth + 20 : kRewardView.width, kRewardView.height});

    // The share gives the middle of the first slot, and half a slot is taken off because slots are
    // placed by their left edge. With two slots in a view 499.2 wide, the middles are at 182.2 and
    // 332.2.
    float x = scrolls ? 0 : kRewardView.width * kFirstSlotShare[count - 1] - slotWidth / 2;
    for (RewardItemSlot* slot : rewardSlots_) {
        ui::add(rewardView_, slot, ui::at({x, kRewardView.height}, {0, 1}));
        x += kSlotStep;
    }
}

// Returns a button without a label or a tap handler; both are up to the caller.
CustomButton* PopupShopBase::createContainerBottomRewardButton()
{
    auto* button = CustomButton::create();
    dressButton(button, CustomButton::SortUI::MIDDLE);
    button->setFontSize(26);
    button->setTouchEnabled(true);
    return ui::add(bottomContainer_, button, UIPoint::BottomCenter);
}

// A count of 1 puts the button at the bottom and ignores x. With any other count it goes into the
// reward view, where x is the button's middle. The product is read only to tell whether a tap
// pays; the button isn't given it here.
ShopButton* PopupShopBase::createContainerBottomRewardShopButton(const DB::Struct::Shop::Product& product, int count, float x)
{
    auto* button = ShopButton::create();
    dressButton(button, count == 1 ? CustomButton::SortUI::MIDDLE : CustomButton::SortUI::LEFT_RIGHT);
    if (count == 1)
        ui::add(bottomContainer_, button, UIPoint::BottomCenter);
    else
        ui::add(rewardView_, button, ui::at({x, 0}, {0.5f, 0}));

    const auto buy = [button] {
        // Touch goes off before the purchase starts, so that a second tap can't start another one.
        button->setTouchEnabled(false);
        button->buy();
    };
    ui::onTap(button, buy, {.sound = ui::Sound::Buy, .pays = product.PriceCategory != Shop::PriceCategory::Free});
    // The result may come after the popup is gone. ifAlive then drops the call, which would
    // otherwise reach shopDelegate_ through a dead object.
    button->setBuyCallback(ifAlive(this, [this](int result) {
        if (shopDelegate_) shopDelegate_->updateShop(result);
    }));
    return button;
}

// The order matters: the box's height is set before the parts are placed, because their positions
// are relative to it. With containers of 399 and 280 and a title plate 80 high, the box becomes 40
// + 100 + 679 = 819 high.
void PopupShopBase::uiReload()
{
    uiReloadContentBodySize();
    const float frame = getTitlePlate()->getContentSize().height / 2 + 100;
    getBox()->setContentSize({kBoxWidth, frame + bodyContainer_->getContentSize().height + bottomContainer_->getContentSize().height});
    uiRelaodPosition();
}

// If the picture and the texts together are too tall, the texts are all shortened by the same amount.
void PopupShopBase::uiReloadContentBodySize()
{
    auto* name = static_cast<Text*>(bodyWidget_->findUI(Custom::UI::TEXT));
    const float picture = bodyWidget_->getContentSize().height;
    const float nameHeight = heightOf(name), textHeight = heightOf(bottomText_), subTextHeight = heightOf(bottomSubText_);

    float total = picture;
    // Only a gap between the picture and the name adds height; a name that starts within the
    // picture's height doesn't lower the total.
    if (nameHeight > 0) total += std::max(name->getPositionY() - picture, 0.f) + nameHeight;
    if (textHeight > 0) total += textHeight + 20;
    if (subTextHeight > 0) total += subTextHeight + 40;
    const int texts = (nameHeight > 0) + (textHeight > 0) + (subTextHeight > 0);
    // Without any text there is nothing to share the excess between, and the division below would
    // be by 0.
    if (total <= kBody.height || texts == 0) return;

    // For example, a picture of 200, a name of 60 right after it and a bottom text of 160 with its
    // margin of 20 make 440. That is 41 over the body's 399, or 20.5 for each of the two texts.
    const float excess = (total - kBody.height) / float(texts);
    if (nameHeight > 0) bodyWidget_->setTextContentAreaSize({kBody.width, kBody.height - excess});
    if (textHeight > 0) bottomText_->setArea({kBottomText.width, kBottomText.height - excess});
    if (subTextHeight > 0) bottomSubText_->setArea(bottomSubText_->getContentSize());
}

void PopupShopBase::uiRelaodPosition()
{
    reloadBasicPopupUI();
    UIPoint::setPosition(getBox(), cornerButton_, {1, 1}, {-10, -66});
    ui::place(bodyContainer_, ui::at(UIPoint::TopCenter, {0, -getTitlePlate()->getContentSize().height - 20}));
    ui::place(bodyWidget_, ui::at(UIPoint::TopCenter, {0, -60}));
    ui::place(bottomContainer_, ui::at(UIPoint::BottomCenter, {0, 30}));
    ui::place(bottomText_, ui::at(UIPoint::TopLeft, {20, -20}));
    // The background is 176 high at the top of a container of 280, so its lower edge is at 104 and
    // the text starts at 118. That keeps it above the button, which is 72 high and stands at the
    // bottom.
    ui::place(bottomSubText_, ui::at(UIPoint::BottomLeft, {20, bottomBackground_->getBoundingBox().minY() + 14}));
}
