#include "menu/SideMenuOffer.h"

#include "app/Renewal.h"
#include "engine/scene/Events.h"
#include "menu/UIMenuStateController.h"

#include <map>

namespace {

struct Offer {
    bool (*hasOffer)();
    bool showsItsLock;
};

auto& offers()
{
    static std::map<SideMenu, Offer> offers;
    return offers;
}

/// The button of an offer that has ended is removed.
const RenewAt ends(Turn::Minute, [] {
    for (const auto& [id, offer] : offers()) {
        if (!SideMenuOffer::isOffered(id)) engine::Events::send(MenuEvent::RemoveSideMenu, int(id));
    }
});

}  // namespace

SideMenuOffer::SideMenuOffer(SideMenu id, bool (*hasOffer)(), bool showsItsLock) { offers()[id] = {hasOffer, showsItsLock}; }

bool SideMenuOffer::isOffered(SideMenu id)
{
    const auto offer = offers().find(id);
    if (offer == offers().end()) return false;
    return (offer->second.showsItsLock || UIMenuStateController::getInstance()->isMenuState(int(id))) && offer->second.hasOffer();
}
