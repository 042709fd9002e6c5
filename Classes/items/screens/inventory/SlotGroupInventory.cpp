/*
 * Draws one tab of the bag and keeps its notice mark up to date. create sets the parts that stay
 * the same, and selectedGroupInventory switches the picture, name, icon position and notice, so it
 * has to be called for the chosen tab and the others whenever the choice changes.
 */
#include "items/screens/inventory/SlotGroupInventory.h"

#include "items/data/Items.h"
#include "items/screens/inventory/ContainerUserInventory.h"
#include "menu/UIMenuNoticeController.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr Color kName{255, 246, 150};

// The order must follow the group ids from InventoryGroup::First on, because create uses the
// distance from First as the index.
constexpr struct {
    std::string_view nameKey;
    std::string_view icon;
} kTabs[] = {
    {"ui_0014_06", "res/dev/ui/common/icon/img/icon_equipment_type_01.png"},
    {"ui_0014_07", "res/dev/ui/common/icon/img/icon_equipment_type_02.png"},
    {"ui_0014_08", "res/dev/ui/common/icon/img/icon_equipment_type_03.png"},
    {"ui_0014_09", "res/dev/ui/common/icon/img/icon_equipment_type_04.png"},
    {"ui_0121_02", "res/dev/ui/common/icon/img/icon_stone_hero_all.png"},
    {"ui_0121_01", "res/dev/ui/common/icon/img/icon_backpack_01.png"},
};

}  // namespace

SlotGroupInventory* SlotGroupInventory::create(int group)
{
    // The group must lie between First and Resources, as it isn't checked here.
    const auto& look = kTabs[group - InventoryGroup::First];
    auto* tab = make<SlotGroupInventory>();
    tab->group_ = group;
    tab->setName(format("tab_%d", group));
    tab->setButton("res/dev/ui/menu/inventory/img/img_btn_inventory_tab_02.png");
    tab->setIcon(look.icon);
    tab->setScale(UI::ICON, 0.8f);
    tab->setFontSize(20);
    tab->setFontColor(kName);
    tab->setText(text(look.nameKey));
    tab->ignoreTextContentAreaSize(true);
    tab->setTextContentAreaSize({tab->getContentSize().width - 8, 28});
    tab->setTextHorizontalAlign(AlignX::Center);
    tab->setPoint(UI::TEXT, UIPoint::TopCenter, {}, {0, -10});
    return tab;
}

void SlotGroupInventory::selectedGroupInventory(bool selected)
{
    setButton(selected ? "res/dev/ui/menu/inventory/img/img_btn_inventory_tab_02.png"
                       : "res/dev/ui/menu/inventory/img/img_btn_inventory_tab_01.png");
    setVisible(UI::TEXT, selected);
    // The chosen tab shows its name at the top, so its icon sits 14 lower to make room.
    setPoint(UI::ICON, UIPoint::Center, {}, {0, selected ? -16.f : -2.f});

    auto* notices = UIMenuNoticeController::getInstance();
    // Cleared before the check below, so opening a group removes its mark at once.
    if (selected) notices->setNotice(InventoryMark::of(group_), false);
    notices->isNotice(InventoryMark::of(group_)) ? setNotice() : setVisible(UI::NOTICE, false);
    setPoint(UI::NOTICE, UIPoint::TopRight, {-0.15f, -0.2f});
}
