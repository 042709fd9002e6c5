#include "menu/UISideMenuFactory.h"

#include "app/Renewal.h"
#include "engine/scene/Events.h"
#include "menu/UIMenuStateController.h"

#include <map>

namespace {

struct Registered {
    UISideMenuBase* (*create)() = engine::make<UISideMenuBase>;
    bool (*hasOffer)() = nullptr;
};

auto& buttons()
{
    static std::map<SideMenu, Registered> buttons;
    return buttons;
}

Registered& registered(SideMenu id) { return buttons()[id]; }

/// An offer that has ended takes its button along.
const RenewAt ends(Turn::Minute, [] {
    for (const auto& [id, button] : buttons()) {
        if (button.hasOffer && !SideMenuOffer::isOffered(id)) engine::Events::send(MenuEvent::RemoveSideMenu, int(id));
    }
});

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
