#pragma once

#include "menu/MenuIds.h"

/// Says from a feature's own file when its side button has something to offer; only then, and once it is unlocked, a column shows it:
///     const SideMenuOffer offer(SideMenu::ChainPack, [] { return !ChainPackController::getInstance()->isClaimedAll(); });
/// It is asked when the stage is built, whenever a content opens, and once a minute for what has ended.
/// MenuEvent::RemoveSideMenu takes the button away at once.
struct SideMenuOffer {
    static constexpr bool kShowsItsLock = true;  ///< the button is there before it is unlocked

    SideMenuOffer(SideMenu id, bool (*hasOffer)(), bool showsItsLock = false);

    static bool isOffered(SideMenu id);
};
