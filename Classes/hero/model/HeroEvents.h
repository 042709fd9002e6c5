#pragma once

#include "menu/MenuIds.h"

#include <string_view>

/// The events of the heroes' model and screens.
namespace HeroEvent {
inline constexpr std::string_view StatsChanged = "BMHeroTop._reloadUIListStats";
inline constexpr std::string_view PurseChanged = "BMHeroBottom.reloadUI";       ///< gold or hero stones
inline constexpr std::string_view Updated = "update.hero";                      ///< with the hero's record
inline constexpr std::string_view Stepped = "HeroUIHeroChanged";                ///< with true for the next hero, false for the previous one
inline constexpr std::string_view SkinChanged = "hero.skin.changed";            ///< also when it was taken off again after a refusal
inline constexpr std::string_view EquipmentCovered = "hero.equipment.covered";  ///< with true while a panel covers that tab
inline constexpr std::string_view StatPanelClosed = "BMHeroEquipmentStatClose";
inline constexpr std::string_view SkinPanelClosed = "BMHeroSkinClose";
}  // namespace HeroEvent

/// The content ids of the marks for new things.
namespace HeroNotice {
inline constexpr int Roster = MainMenu::HeroList;
constexpr int newHero(int heroId) { return Roster + heroId; }
constexpr int newSkin(int heroId) { return SubMenu::HeroSkin + heroId; }
}  // namespace HeroNotice
