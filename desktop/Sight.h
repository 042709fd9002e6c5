#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}

/// What a player sees on the running scene, and can reach with a finger.
namespace desktop {

engine::Node* findShown(std::string_view name);   ///< the topmost of that name, or null
engine::Vec2 middleOf(const engine::Node& node);  ///< where a finger hits it

/// All that is shown at the end of a path, topmost first: list/2/btn_x, row/"Buy". A caption may be a part of a text; whole ones go first.
std::vector<engine::Node*> findAllShown(std::string_view path);

bool wouldGetTouch(engine::Node& node);  ///< at its middle: it is on the screen, switched on, and nothing above swallows the touch
bool scrollTo(engine::Node& node);       ///< false when no scrolling view hides it

std::vector<engine::Node*> findAllTappable();  ///< those with a name
std::vector<std::string> shownTexts();

}  // namespace desktop
