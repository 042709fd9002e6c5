/*
 * Shows the player's bag as a popup with a row of tabs, one grid per group and buttons that lead
 * to related actions. createUI builds the fixed parts, then setData picks the group and calls
 * reloadUI, which brings the grid, tabs, buttons and count in line with group_. Tab changes and
 * reports from other popups go through reloadUI as well, while a changed resource quantity goes
 * straight to the grid. Several steps also call a global Lua function, so scripts can adjust the
 * nodes just built.
 */
#include "items/screens/inventory/PopupUserInventory.h"

#include "app/GameController.h"
#include "foundation/VMHelper.h"
#include "hero/model/Heroes.h"
#include "hero/popups/extraction/PopupHeroExtractAll.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemTexts.h"
#include "items/screens/extraction/PopupEquipmentExtract.h"
#include "items/screens/inventory/SlotGroupInventory.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuStateController.h"
#include "smith/forge/PopupBlackSmith.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupUserInventory> popupClass("PopupUserInventory");

constexpr Size kBox{660, 900};
// Lifts the box above the middle of the screen, since the tabs hang below its lower edge.
constexpr float kBoxRaised = 90;
constexpr Size kGrid{590, 690};
constexpr float kGridBottom = 122;
constexpr float kFooterY = 72;
constexpr Size kBoxButton{208, 73};
constexpr Size kCornerButton{120, 120};
constexpr float kTabGap = 6;
// The answer to an automatic build-up that makes autoBuildup close the bag instead of redrawing
// it.
constexpr int kListOutOfStep = -1;

/// A button in a corner of the screen that opens another popup.
void addDoor(Node* parent, UIPoint::ePoint corner, std::string_view name, std::string_view icon, std::string_view caption,
             Callback<void()> tapped)
{
    auto* button =
        ui::addBox(parent, kCornerButton, {.at = ui::at(corner, {corner == UIPoint::BottomLeft ? 16.f : -16.f, 30}), .name = name});
    ui::addPicture(button, "res/dev/ui/common/base/img/img_bg_box_01.png",
                   {.size = {132, 140}, .border = 0, .at = ui::at(UIPoint::Center, {0, -8})});
    ui::addPicture(button, icon, {.fit = {64, 64}, .at = ui::at(UIPoint::Center, {0, 10})});
    ui::addText(button, caption,
                {.color = ui::kCaption, .area = {110, 32}, .align = AlignX::Center, .at = ui::at(UIPoint::BottomCenter, {0, -4})});
    ui::onTap(button, std::move(tapped));
}

}  // namespace

void PopupUserInventory::open(int group)
{
    // The key must match the one that setData reads.
    const ValueMap data{{"Type", group}};
    PopupCreator::createPopup("PopupUserInventory", &data);
}

PopupUserInventory::PopupUserInventory()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_inventory.plist"}, .dimming = 0.85f, .box = kBox})
{
}

void PopupUserInventory::onEnter()
{
    PopupInterface::onEnter();
    // The manager is given this object itself, so onExit has to take it off the list again.
    UserResourceManager::getInstance()->addResDelegate(this);
}

void PopupUserInventory::onExit()
{
    UserResourceManager::getInstance()->removeResDelegate(this);
    PopupInterface::onExit();
    // Sent last, when the bag no longer receives resource changes and the base class has finished
    // its own exit.
    Events::send(kClosedEvent);
}

// ---- The screen

void PopupUserInventory::createUI()
{
    Widget* box = getBox();
    box->setName("bg");
    ui::place(box, ui::at(UIPoint::Center, {0, kBoxRaised}));
    reloadBasicPopupUI(text("ui_0121"));
    createCloseButton2()->setName("btn_close");
    ui::addPicture(box, "res/dev/ui/common/base/img/img_bg_box_02.png",
                   {.size = kGrid + Size{8, 8}, .border = 0, .at = ui::at(UIPoint::BottomCenter, {0, kGridBottom - 4})});
    ui::addPicture(box, "res/dev/ui/menu/inventory/img/icon_menu_inventory_quantity.png", {.scale = 0.7f, .at = ui::at({66, kFooterY})});
    count_ = ui::addText(box, "", {.size = 28, .at = ui::at({96, kFooterY}, {0, 0.5f}), .name = "lbEquipmentQnty"});
    // The script gets the area while it holds the box but not yet the tabs, corner buttons or box
    // buttons. Those that need a script have a call of their own.
    GameController::callLuaGlobalFunc("PopupUserInventory_setUI", getArea());

    createInventoryGroup();
    createCornerButtons();
    // This button and the next one share the same place in the footer. reloadUI shows one of them
    // at most, depending on the group.
    autoBuildupButton_ = addBoxButton("btn_auto_buildup", "res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png",
                                      text("ui_0014_49"), "PopupUserInventory_createAutoBuildup", [this] { askToBuildUp(); });
    extractStonesButton_ =
        addBoxButton("btn_extract_stones", "res/dev/ui/common/button/img/but_gongyong_changyonganniu_lan.png", text("ui_0013_48"),
                     "PopupUserInventory_createAutoExtractHeroStone", [this] { createPopupAutoExtractHeroStone(); });
}

// The tabs hang from the box's lower edge.
void PopupUserInventory::createInventoryGroup()
{
    for (int group = InventoryGroup::First; group <= InventoryGroup::Resources; ++group) {
        auto* tab = tabs_.emplace_back(SlotGroupInventory::create(group));
        // Counts in tab widths from the middle of the row, which keeps the row centred. With six
        // tabs the first gets -2.5 and the last 2.5.
        const float fromMiddle = float(group) - float(InventoryGroup::First + InventoryGroup::Resources) / 2;
        // The box's lower edge is 450 below its centre, so 8 - 450 = -442 makes the tab's top
        // overlap the box by 8.
        const Vec2 top{fromMiddle * (tab->getContentSize().width + kTabGap), 8 - kBox.height / 2};
        ui::add(getArea(), tab, ui::at(getBox()->getPosition() + top, {0.5f, 1}));
        ui::onTap(tab, [this, group] { changeInventoryGroup(group); });
    }
}

// Both popups open the bag again when they close.
void PopupUserInventory::createCornerButtons()
{
    if (UIMenuStateController::getInstance()->isMenuState(int(SideMenu::BlackSmith))) {
        addDoor(getArea(), UIPoint::BottomLeft, "btn_blacksmith", "res/dev/ui/common/icon/img/icon_craft_blacksmith.png",
                dbText("db_content_42000"), [this] {
                    auto* smith = dynamic_cast<PopupBlackSmith*>(PopupCreator::createPopup("PopupBlackSmith"));
                    if (!smith) return;
                    // Read at the time of the tap, so the smith gets the tab that is shown then,
                    // not the one from when the button was made.
                    smith->returnInventoryType = group_;
                    closeNow();
                });
    }
    addDoor(getArea(), UIPoint::BottomRight, "btn_extraction", "res/dev/ui/common/icon/img/icon_extract_equipment.png", text("ui_0014_26"),
            [this] {
                PopupEquipmentExtract::open()->inventoryType = group_;
                closeNow();
            });
}

CustomButton* PopupUserInventory::addBoxButton(std::string_view name, std::string_view picture, std::string_view caption,
                                               std::string_view scriptHook, Done tapped)
{
    // Anchored at its right edge, so the button ends at x = 660 - 34 = 626 whatever its width.
    const ui::Place place = ui::at({kBox.width - 34, kFooterY}, {1, 0.5f});
    auto* button =
        ui::addButton(getBox(), {.picture = picture, .caption = caption, .fontSize = 26, .size = kBoxButton, .at = place, .name = name},
                      std::move(tapped));
    GameController::callLuaGlobalFunc(scriptHook, button, kBox.width, kBox.height);
    return button;
}

void PopupUserInventory::setData(const Payload& data)
{
    const auto* map = data.as<const ValueMap>();
    const int group = map ? VMHelper::getInt(*map, "Type") : 0;
    // A value outside the range leaves group_ as it was, which for a new bag means Resources.
    if (group >= InventoryGroup::First && group <= InventoryGroup::Resources) group_ = group;
    reloadUI();
}

void PopupUserInventory::changeInventoryGroup(int group)
{
    // The exchange stores the new group and returns the old one, so tapping the chosen tab again
    // does nothing.
    if (std::exchange(group_, group) != group) reloadUI();
}

void PopupUserInventory::reloadUI()
{
    // A grid is created when its group is first shown and then kept hidden, so coming back to a
    // tab reuses it.
    if (!containers_.contains(group_)) {
        auto* container = containers_[group_] = ContainerUserInventory::create(group_, kGrid, this);
        ui::add(getBox(), container, ui::at(UIPoint::BottomCenter, {0, kGridBottom}));
        GameController::callLuaGlobalFunc("PopupUserInventory_createInventoryContainer", container, kBox.width, kBox.height);
    }
    // Needed for a reused grid too, because a hidden one isn't told about changes.
    containers_[group_]->reloadSlots();
    for (const auto& [group, container] : containers_) container->setVisible(group == group_);
    // Selecting a tab also clears the notice of its group, so this call does more than change the
    // look.
    for (auto* tab : tabs_) tab->selectedGroupInventory(tab->getInventoryType() == group_);

    autoBuildupButton_->setVisible(InventoryGroup::isEquipment(group_));
    extractStonesButton_->setVisible(group_ == InventoryGroup::HeroStones);
    showBagCount(count_);
    GameController::callLuaGlobalFunc("PopupUserInventory_setInventoryContainer", getBox(), group_);
}

// Whatever a popup reports is already in the tables.
void PopupUserInventory::updateUI(UpType, const Payload&)
{
    // A report that arrives while the bag is off the scene is dropped.
    if (isOnScene()) reloadUI();
}

void PopupUserInventory::updateResource(int itemId, bool remains)
{
    // In the other groups a thing's id belongs to a hero or a piece of equipment and might equal
    // an unrelated item id, so the change is passed on for Resources alone.
    if (group_ == InventoryGroup::Resources) containers_[group_]->updateSlot(itemId, remains);
}

// ---- What it does

void PopupUserInventory::askToBuildUp()
{
    auto* question = PopupCreator::createBasicNoticePopup(2, text("ui_0014_49"), text("ui_0014_50"));
    question->enabledBackgroundEvent(true);
    // The question may outlive the bag, so the answer is tied to this object. The right button is
    // the one that starts the build-up.
    question->onAnswer(ButtonPoint::Right, ifAlive(this, [this] { autoBuildup(); }));
}

void PopupUserInventory::autoBuildup()
{
    auto* items = KorvoItemController::getInstance();
    items->itemAutoBuildup(group_, ui::waitFor(this, [this, items](int code) {
                               if (code == kListOutOfStep) return closePopup();
                               // With another error code the bag stays open and unchanged.
                               if (code != 0) return;
                               // The request can succeed without finding anything to build up. The
                               // player then gets a short message and no result popup.
                               if (items->getAutoBuildupMap(KorvoItemController::AutoBuildupKind::Targets).empty())
                                   return SimpleNotification::showNoti(text("ui_0014_55"));
                               // The grid is redrawn first, so it already shows the new state
                               // beneath the result popup.
                               reloadUI();
                               PopupCreator::createPopup("PopupAutoBuildupResult");
                           }));
}

void PopupUserInventory::createPopupAutoExtractHeroStone()
{
    const auto heroes = heroes::extractable();
    if (heroes.empty()) return SimpleNotification::showNoti(text("ui_0013_49"));
    // Passing this object lets the popup report back through updateUI. If the popup can't be
    // created or has another type, nothing happens.
    if (auto* question = dynamic_cast<PopupHeroExtractAll*>(ReportingPopup::open("PopupHeroExtractAll", ValueMap(), this)))
        question->setExtracatAry(heroes);
}
