#pragma once

// Shared by several hero screens.

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "hero/model/Heroes.h"
#include "menu/MenuDelegates.h"

#include <string_view>

class CharElementType;
namespace DB::Struct {
struct ItemSkinData;
struct StatData;
struct StatTypeData;
}  // namespace DB::Struct
namespace engine {
class Node;
class Widget;
}  // namespace engine

namespace heroes {

inline constexpr std::string_view kHeroSheet = "res/dev/ui/menu/sheet_menu_hero.plist";
inline constexpr std::string_view kPartySheet = "res/dev/ui/menu/sheet_menu_party.plist";
inline constexpr engine::Vec2 kTabPanelPlace{0, 186};  ///< of a tab's layout in its area, above the growth buttons

/// Shows the hero idling on the holder's origin, replacing any other. Without a skin it has the skeleton's default look.
void showFigure(engine::Node* holder, const Record& hero, const DB::Struct::ItemSkinData* skin, float scale);

void showStars(engine::Node* holder, int grade);  ///< centred on the holder's origin; none for grade 0
CharElementType* addBadge(engine::Node* holder);  ///< likewise
void showBadge(CharElementType* badge, const Record& hero);

void showStatTooltip(const DB::Struct::StatTypeData* type);
void showTooltip(std::string_view icon, std::string_view nameKey, std::string_view detailsKey, bool withSecondLine = false);
void showAttributeTooltip(const DB::Struct::Hero::AttributeData& attribute, int rank);
const DB::Struct::StatData* firstStatOf(int grouping);  ///< in the table's order; null for an empty grouping

/// Lets a sideways swipe over the area switch to the next or the previous hero. Taps reach what is below.
void addSwipeArea(engine::Node* area, int order, engine::Callback<SlideDelegate*()> slider);

/// For a panel that closes on a touch beside it: takes all touches from the bottom of the panel's area to above the menu's top.
engine::Widget* addCloseCatcher(engine::Node* panelRoot, int order);

}  // namespace heroes
