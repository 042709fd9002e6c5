/*
 * Creates side buttons from a table of registered classes, falling back to the plain
 * UISideMenuBase.
 */
#include "menu/UISideMenuFactory.h"

#include <map>

namespace {

auto& creators()
{
    // A local static, so that it exists even when SideMenuClass objects in other files register
    // during static initialization.
    static std::map<SideMenu, UISideMenuBase* (*)()> creators;
    return creators;
}

}  // namespace

// A second registration for the same id replaces the first.
void addSideMenuClass(SideMenu id, UISideMenuBase* (*create)()) { creators()[id] = create; }

UISideMenuBase* UISideMenuFactory::create(SideMenu id, int side)
{
    const auto creator = creators().find(id);
    auto* button = creator != creators().end() ? creator->second() : engine::make<UISideMenuBase>();
    return button && button->setSideMenu(id, side) ? button : nullptr;
}
