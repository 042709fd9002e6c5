#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}

/// What a player sees on the running scene and can touch.
namespace desktop {

engine::Node* findShown(std::string_view name);   ///< the topmost node with that name, or null
engine::Vec2 middleOf(const engine::Node& node);  ///< where a finger hits it

/// All visible nodes at the end of a path, such as list/2/btn_x or row/"Buy", topmost first. A caption may be part of a text, but complete
/// matches come first.
std::vector<engine::Node*> findAllShown(std::string_view path);

bool wouldGetTouch(engine::Node& node);  ///< at its middle: it is on the screen and enabled, and nothing covers it
bool scrollTo(engine::Node& node);       ///< false if it isn't hidden in a scroll view

std::vector<engine::Node*> findAllTappable();  ///< those with a name
std::vector<std::string> shownTexts();

}  // namespace desktop
