#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

/// What a text of the chosen language says in English, so that walks, which name captions in English, play in every language.
/// Several English texts may be one in another language. Empty for what is no text of the game's.
const std::vector<std::string>& englishOf(std::string_view shown);

}  // namespace desktop
