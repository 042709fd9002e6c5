#pragma once

#include "items/data/ItemData.h"

#include <string>

class StatClass;

namespace engine {
class Text;
}

// What several screens say about equipment in the same way.

std::string statName(const StatClass& stat);
std::string statValueText(const StatClass& stat);                  ///< "+12%"
std::string statEffectText(const StatClass& stat);                 ///< a whole sentence
int buildUpPercent(const DB::Struct::Item::UserData& item);        ///< 0 at level 1, rounded up; 100 when there is no other level
void showBagCount(engine::Text* label);                            ///< pieces against the limit, red beyond it
void shareSmallestFont(const std::vector<engine::Text*>& labels);  ///< after some have shrunk to fit
