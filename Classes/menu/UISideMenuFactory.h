#pragma once

#include "menu/MenuIds.h"
#include "menu/side/SideButtons.h"

#include <initializer_list>

/// Makes the side buttons. Icon, title and popup of each are a row in side/UISideMenuBase.cpp.
class UISideMenuFactory {
public:
    static constexpr int kNoSide = UISideMenuBase::kNoSide;

    static UISideMenuBase* create(SideMenu id, int side = kNoSide);  ///< null for a number that has no button
};

/// Says from a feature's own file when its button has something to offer; only then, and once it is unlocked, a column shows it:
///     const SideMenuOffer offer(SideMenu::ChainPack, [] { return !ChainPackController::getInstance()->isClaimedAll(); });
/// It is asked when the stage is built, whenever a content opens, and once a minute for what has ended.
/// MenuEvent::RemoveSideMenu takes the button away at once.
struct SideMenuOffer {
    SideMenuOffer(SideMenu id, bool (*hasOffer)());

    static bool isOffered(SideMenu id);
};

void addSideMenuClass(SideMenu id, UISideMenuBase* (*create)());

/// Gives buttons a class of their own, from any file: const SideMenuClass<UISideMenuBrelt> buttonClass({SideMenu::PartnerEvents});
template <class Button>
struct SideMenuClass {
    explicit SideMenuClass(std::initializer_list<SideMenu> ids)
    {
        for (const SideMenu id : ids) addSideMenuClass(id, []() -> UISideMenuBase* { return engine::make<Button>(); });
    }
};
