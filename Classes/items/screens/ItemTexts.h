#pragma once

#include "engine/core/Color.h"

#include <string>
#include <vector>

class StatClass;

namespace engine {
class Text;
}

// What several screens say about items in the same way.

inline constexpr engine::Color kAmiss{255, 112, 96};  ///< a price that can't be paid, a bag that holds too much

std::string statName(const StatClass& stat);
std::string statValueText(const StatClass& stat);                     ///< "+12%"
std::string statEffectText(const StatClass& stat);                    ///< a whole sentence
std::string effectLines(const std::vector<const StatClass*>& stats);  ///< one sentence per line, or the word for "none"
void showBagCount(engine::Text* label);                               ///< pieces and the limit, red above it
