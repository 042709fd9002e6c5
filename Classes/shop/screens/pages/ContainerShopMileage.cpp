/*
 * Shows the player's mileage tickets as a bar and a number, with a tip beside them that fades
 * after a few seconds. init() builds the parts. onEnter() registers with UserResourceManager and
 * reads the balance, update() then passes on later changes, and onExit() ends the registration.
 * Both ways lead into setMileageBar(), which touches all three parts and so needs init() to have
 * succeeded.
 */
#include "shop/screens/pages/ContainerShopMileage.h"

#include "engine/action/Actions.h"
#include "items/data/UserResourceManager.h"
#include "shop/data/ItemBuyManager.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

constexpr int kFullBar = 80;
constexpr Color kTipColor{57, 20, 1};
constexpr float kTipSeconds = 4;

void openChest() { PopupCreator::createPopup("PopupShopMileage"); }

}  // namespace

bool ContainerShopMileage::init()
{
    if (!Node::init()) return false;
    auto* frame = ui::addButton(
        this, {.picture = "res/dev/ui/menu/shop/img/img_shangcheng_jifenquanjindu_di.png", .at = ui::at({-90, 0}), .name = "bar_mileage"},
        openChest);
    const float middle = frame->getContentSize().height / 2;
    ui::fitLine(ui::addText(frame, text("ui_0129"), {.size = 24, .at = ui::at({24, middle}, {0, 0.5f}), .name = "title"}), 116);
    bar_ = PLoadingBar::create();
    bar_->setLoadingBar({}, "res/dev/ui/menu/shop/img/img_shangcheng_jifenquanjindu.png");
    ui::add(frame, bar_, ui::at({300, middle}));

    count_ = ui::addButton(this,
                           {.picture = "res/dev/ui/menu/shop/img/but_shangcheng_jifenquan.png",
                            .fontSize = 24,
                            .at = ui::at({151, 0}, {0, 0.5f}),
                            .name = "btn_mileage"},
                           openChest);
    tip_ = ui::addPicture(this, "res/dev/ui/menu/shop/img/img_shangcheng_jifen_tips.png", {.at = ui::at({-20, 44}), .name = "tip_mileage"});
    auto* tip =
        ui::addText(tip_, text("ui_0129_05"), {.size = 18, .color = kTipColor, .outline = 0, .at = ui::at(UIPoint::Center, {0, 5})});
    ui::fitLine(tip, tip_->getContentSize().width - 24);
    // The tip's text is a child of its picture; this makes it fade along instead of staying behind
    // alone.
    tip_->setCascadeOpacity(true);
    tip_->runAction(sequence({wait(kTipSeconds), fadeOut(0.5f)}));  // it covers the page's last row
    return true;
}

void ContainerShopMileage::onEnter()
{
    Node::onEnter();
    auto* purse = UserResourceManager::getInstance();
    purse->addResDelegate(this);
    setMileageBar(purse->getUserResCnt(ItemId::MileageTicket, ItemCategory::Ticket));
}

void ContainerShopMileage::onExit()
{
    UserResourceManager::getInstance()->removeResDelegate(this);
    Node::onExit();
}

void ContainerShopMileage::update(int itemId, int, int value, int, bool)
{
    // The delegate hears of other items too, so anything but the mileage ticket is passed over.
    if (itemId == ItemId::MileageTicket) setMileageBar(value);
}

void ContainerShopMileage::setMileageBar(int count)
{
    // The bar stops at full while the number goes on: 60 tickets give 75 percent, and 200 are cut
    // to 80 for 100 percent, though the button still shows 200.
    bar_->setPercent(float(std::min(count, kFullBar)) * 100 / kFullBar);
    count_->setString(format("%s%d", dbText("db_item_ticket_3001"), count));
    // Checked again with each new balance, so a tip that is still showing goes away once a
    // purchase has been noted.
    tip_->setVisible(!ItemBuyManager::getInstance()->hasPurchased);
}
