#include "items/screens/SlotUserInventory.h"

#include "app/GameEvents.h"
#include "foundation/VMHelper.h"
#include "hero/model/Heroes.h"
#include "items/data/KorvoItemController.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/UIController.h"
#include "ui/popups/ReportingPopup.h"

using namespace engine;

bool SlotUserInventory::init()
{
    if (!ItemTile::init()) return false;
    setButton("res/dev/ui/menu/basic/img/img_slot_equipment_11.png");
    ui::onTap(this, [this] { open(); }, {.inList = true});
    setSwallowTouches(false);
    listen(event::kHeroStoneUpdated, [this](const Payload&) {
        if (category_ == ItemCategory::Hero && UserResourceManager::getInstance()->getHeroStoneQuantity(id_) > 0) setHeroStoneSlot();
    });
    return true;
}

void SlotUserInventory::onExit()
{
    confirmInvnetoryNotice();
    ItemTile::onExit();
}

void SlotUserInventory::setData(const ValueMap& data) { setData(VMHelper::getInt(data, "ItemCategory"), VMHelper::getInt(data, "ItemId")); }

void SlotUserInventory::setData(int category, int id)
{
    category_ = category;
    id_ = id;
    reloadUI();
    if (!UIMenuNoticeController::getInstance()->isNotice(InventoryMark::of(id))) return;
    setNotice();
    setPoint(Custom::UI::NOTICE, UIPoint::TopRight, {0.14f, 0.14f});  // away from the level
}

void SlotUserInventory::reloadUI()
{
    if (category_ == ItemCategory::Hero) return setHeroStoneSlot();
    if (category_ == ItemCategory::Equipment) return setEquipmentSlot();
    setResourceSlot();
}

void SlotUserInventory::setResourceSlot()
{
    const auto* resources = UserResourceManager::getInstance();
    setItemPicture(resources->getItemIconPath(category_, id_));
    showCount(id_ == ItemId::AdCount ? "" : resources->getUserResCnt(id_, category_, FloatsInteger::ZERO).toString(), 24);
}

void SlotUserInventory::setHeroStoneSlot()
{
    if (const auto* hero = heroes::find(id_)) {
        setButton(frameOfGrade(hero->BasicData->BasicGrade));
        setItemPicture(hero->BasicData->StoneIcon);
    }
    showCount(std::to_string(UserResourceManager::getInstance()->getHeroStoneQuantity(id_)), 30);
}

void SlotUserInventory::setEquipmentSlot()
{
    const Item* piece = KorvoItemController::getInstance()->getUserData(ItemType::Equipment, id_);
    if (!piece) return;
    showEquipment(*piece);
    showWearer(piece->LinkHeroId, "SlotUserInventory_setItemLinkedHero");
    showGradeUpSign(piece->isDueForGradeUp());
}

void SlotUserInventory::selectedSlot(bool selected)
{
    setFitsPicture(false);
    setButton(selected ? "res/dev/ui/common/base/img/img_slot_inventory_02.png" : "res/dev/ui/common/base/img/img_slot_inventory_01.png");
    setFontSize(30);
    setTextHorizontalAlign(AlignX::Right);
    setTextVerticalAlign(AlignY::Bottom);
    setPoint(Custom::UI::TEXT, UIPoint::BottomCenter, {0, 0.01f});
}

void SlotUserInventory::open()
{
    if (category_ == ItemCategory::Hero) {
        ReportingPopup::open("PopupHeroExtract", {{"Id", id_}}, owner_.get());
    } else if (category_ == ItemCategory::Equipment) {
        ReportingPopup::open("PopupEquipmentInfo", {{"HeroId", 0}, {"ItemId", id_}}, owner_.get());
    } else {
        UIController::getInstance()->createItemTooltip(category_, id_);
    }
    confirmInvnetoryNotice();
    UIMenuNoticeController::getInstance()->setNotice(InventoryMark::of(id_), false);
}
