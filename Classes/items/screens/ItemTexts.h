#pragma once

#include <string>

class StatClass;

namespace engine {
class Text;
}

// What several screens say about equipment in the same way.

std::string statName(const StatClass& stat);
std::string statValueText(const StatClass& stat);   ///< "+12%"
std::string statEffectText(const StatClass& stat);  ///< a whole sentence
void showBagCount(engine::Text* label);             ///< pieces against the limit, red beyond it
