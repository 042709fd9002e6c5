#pragma once

#include "menu/side/SideButtons.h"

#include <initializer_list>

/// Makes the side buttons. Icon, title and popup of each are a row in side/UISideMenuBase.cpp.
class UISideMenuFactory {
public:
    static constexpr int kNoSide = UISideMenuBase::kNoSide;

    static UISideMenuBase* create(SideMenu id, int side = kNoSide);  ///< null for a number that has no button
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
