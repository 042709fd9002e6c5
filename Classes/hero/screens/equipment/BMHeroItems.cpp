#include "hero/screens/equipment/BMHeroItems.h"

#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/equipment/BMHeroEquipmentStat.h"
#include "hero/screens/equipment/BMHeroSkin.h"
#include "hero/screens/equipment/HeroEquipmentSlot.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/PopupRewardItem.h"
#include "items/screens/inventory/PopupUserInventory.h"
#include "tutorial/TutorialManager.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"

using namespace engine;

namespace {

constexpr int kAboveTheTabs = 1000;

}  // namespace

bool BMHeroItems::init()
{
    loadCsb();
    heroes::addSwipeArea(getArea(), UIOrder::Topmost, [this] { return getSlideDelegate(); });
    loadLayout("res/dev/csb/popup/hero/HeroEquipment.csb", getArea())->setPosition(heroes::kTabPanelPlace);
    badge_ = heroes::addBadge(part("ph_stat"));
    for (int type = 1; type <= kEquipmentTypes; ++type) {
        auto* slot = slots_.emplace_back(ui::add(part(format("ph_slot_%d", type)), HeroEquipmentSlot::create()));
        slot->setName(format("equipment_%d", type));
        slot->setEquipmentType(type);
        slot->setUpdateUIDelegate(this);
    }
    showSlots(true);

    onTap("btn_bag", [] { PopupCreator::createPopup("PopupUserInventory"); });
    onTap("btn_info", [this] { showEquipStatUI(); });
    listen(HeroEvent::StatPanelClosed, [this](const Payload&) { showSlots(true); });
    listen(PopupUserInventory::kClosedEvent, [this](const Payload&) {
        if (isOnScene()) setEquipSlot();
        reloadButtons();
    });
    listen(PopupRewardItem::kClosedEvent, [](const Payload&) { TutorialManager::getInstance()->showTutorial(SubMenu::HeroSkin); });
    return true;
}

void BMHeroItems::onEnter() { UserResourceManager::getInstance()->addResDelegate(this); }

void BMHeroItems::onExit()
{
    UserResourceManager::getInstance()->removeResDelegate(this);
    Events::send(HeroEvent::EquipmentCovered, false);
}

void BMHeroItems::setHeroID(int heroId)
{
    KorvoHeroClassManager::getInstance()->removeUIEquipDelegate(getHeroID(), this);
    MenuContentInterface::setHeroID(heroId);
    KorvoHeroClassManager::getInstance()->addUIEquipDelegate(heroId, this);
}

void BMHeroItems::setData(const Payload& data)
{
    setEquipSlot();
    if (const auto* hero = heroes::find(getHeroID())) heroes::showBadge(badge_, *hero);
    for (MenuContentInterface* panel : std::initializer_list<MenuContentInterface*>{skins_, stats_}) {
        if (!panel || !panel->isVisible()) continue;
        panel->setHeroID(getHeroID());
        panel->setData(data);
    }
}

void BMHeroItems::setEquipSlot()
{
    auto worn = KorvoHeroClassManager::getInstance()->getEquipItemsMap(getHeroID());
    FloatsInteger total;
    for (HeroEquipmentSlot* slot : slots_) {
        const auto* item = worn[slot->getEquipmentType()];
        slot->setHeroID(getHeroID());
        slot->setData(item);
        if (item) total += item->BattlePower;
    }
    partsOf("layout_combat").writeText("text", total.toString(), {.bold = true});
}

void BMHeroItems::updateUI(UpType kind, const Payload& skin)
{
    if (kind != UpType::Skin) return setEquipSlot();
    if (!skin) Events::send(HeroEvent::EquipmentCovered, false);  // the wardrobe closes
}

void BMHeroItems::updateItem(int category, int)
{
    if (category == ItemCategory::Hero) return;
    bool hasChanged = false;
    for (HeroEquipmentSlot* slot : slots_) hasChanged |= slot->setNoticeUI();
    if (hasChanged) reloadButtons();
}

// Choosing the open tab again only refreshes the buttons below it.
void BMHeroItems::reloadButtons()
{
    if (isOnScene() && getSubContentDelegate()) getSubContentDelegate()->setSubMenu(SubMenu::HeroEquipment);
}

// ---- The panels that cover it

void BMHeroItems::showSlots(bool shown)
{
    writeText("title_text_equip", shown ? text("ui_0005_27") : text("ui_0014_04"), {.bold = true});
    showPart("slots", shown);
    if (getParent()) getParent()->setOrder(shown ? kContentOrder : kAboveTheTabs);
    Events::send(HeroEvent::EquipmentCovered, !shown);
}

void BMHeroItems::showEquipStatUI()
{
    if (!stats_) getParent()->addChild(stats_ = BMHeroEquipmentStat::create(BMHeroEquipmentStat::View::Equipment), UIOrder::Topmost);
    showSlots(false);
    stats_->setHeroID(getHeroID());
    stats_->setData({});
    stats_->setVisible(true);
}

void BMHeroItems::showSkinUI()
{
    if (skins_ && skins_->isOpen()) return;
    if (!skins_) {
        getParent()->addChild(skins_ = BMHeroSkin::create());
        skins_->setDelegate(this);
    }
    getParent()->setOrder(kAboveTheTabs);
    skins_->setHeroID(getHeroID());
    skins_->setData({});
    skins_->showUI();
    Events::send(HeroEvent::EquipmentCovered, true);
}
