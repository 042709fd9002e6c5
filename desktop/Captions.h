#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

/// The English original of a text in the chosen language, so that walks, which name captions in English, work in every language.
/// Several English texts may have the same translation. Empty if it isn't one of the game's texts.
const std::vector<std::string>& englishOf(std::string_view shown);

}  // namespace desktop
