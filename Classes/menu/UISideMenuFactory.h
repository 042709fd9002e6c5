#pragma once

#include "menu/side/SideButtons.h"

#include <initializer_list>

/// Makes the side buttons. The icon, title and popup of each one are a row in side/UISideMenuBase.cpp.
class UISideMenuFactory {
public:
    static constexpr int kNoSide = UISideMenuBase::kNoSide;

    static UISideMenuBase* create(SideMenu id, int side = kNoSide);  ///< null for a number without a button
};

void addSideMenuClass(SideMenu id, UISideMenuBase* (*create)());

/// Gives buttons their own class, in any file: const SideMenuClass<UISideMenuBrelt> buttonClass({SideMenu::PartnerEvents});
template <class Button>
struct SideMenuClass {
    explicit SideMenuClass(std::initializer_list<SideMenu> ids)
    {
        for (const SideMenu id : ids) addSideMenuClass(id, []() -> UISideMenuBase* { return engine::make<Button>(); });
    }
};
