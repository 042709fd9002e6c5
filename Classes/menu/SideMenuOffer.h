#pragma once

#include "menu/MenuIds.h"

/// Tells, in a feature's own file, when its side button has something to offer. The button is shown only then, and once it is unlocked:
///     const SideMenuOffer offer(SideMenu::ChainPack, [] { return !ChainPackController::getInstance()->isClaimedAll(); });
/// The function is called when the stage is built, whenever a content opens, and once a minute for offers that have ended.
/// MenuEvent::RemoveSideMenu removes the button at once.
struct SideMenuOffer {
    static constexpr bool kShowsItsLock = true;  ///< the button is visible before it is unlocked

    SideMenuOffer(SideMenu id, bool (*hasOffer)(), bool showsItsLock = false);

    static bool isOffered(SideMenu id);
};
