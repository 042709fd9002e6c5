#pragma once

// Shared by the popups that turn hero stones into level stones.

#include "hero/model/HeroData.h"
#include "ui/Screen.h"

#include <span>

namespace heroStones {

inline constexpr std::string_view kBlueButton = "res/dev/ui/common/button/img/but_gongyong_changyonganniu_lan.png";

int owned(int heroId);
int yieldOf(int heroId, int stones);
std::int64_t yieldOfAll(std::span<DB::Struct::Hero::UserData* const> heroes);

std::string levelStoneIcon();
CustomButton* addLevelStoneLabel(engine::Node* parent, const ui::Place& place, std::string_view name);  ///< the icon beside an amount
void addGradeHint(engine::Node* box, float distance);  ///< a hint that it pays to wait, at that distance below the top of the box

}  // namespace heroStones
