#include "menu/UISideMenuFactory.h"

#include "menu/UIMenuStateController.h"

#include <map>

namespace {

struct Registered {
    UISideMenuBase* (*create)() = engine::make<UISideMenuBase>;
    bool (*hasOffer)() = nullptr;
};

Registered& registered(SideMenu id)
{
    static std::map<SideMenu, Registered> buttons;
    return buttons[id];
}

}  // namespace

void addSideMenuClass(SideMenu id, UISideMenuBase* (*create)()) { registered(id).create = create; }

SideMenuOffer::SideMenuOffer(SideMenu id, bool (*hasOffer)()) { registered(id).hasOffer = hasOffer; }

bool SideMenuOffer::isOffered(SideMenu id)
{
    const auto hasOffer = registered(id).hasOffer;
    const bool showsItsLock = id == SideMenu::PartnerEvents || id == SideMenu::HundredDraw;
    return hasOffer && (showsItsLock || UIMenuStateController::getInstance()->isMenuState(int(id))) && hasOffer();
}

UISideMenuBase* UISideMenuFactory::create(SideMenu id, int side)
{
    auto* button = registered(id).create();
    return button && button->setSideMenu(id, side) ? button : nullptr;
}
