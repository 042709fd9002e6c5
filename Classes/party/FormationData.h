#pragma once

#include "foundation/FloatsInteger.h"

#include <array>
#include <string>

/// The two halves of a party.
enum class FormationType : int { Battle = 1, Support = 2 };

/// What a hero is doing. Sent as the number "ActiveState".
struct HeroState {
    enum : int { NotOwned = 0, Idle = 1, Fighting = 2, Supporting = 6 };
};

/// The cells of the 3 × 3 grid that heroes stand on (front, centre twice, rear), or the supporters' slots.
constexpr std::array<int, 4> placesOf(FormationType type)
{
    return type == FormationType::Battle ? std::array{2, 4, 6, 8} : std::array{1, 2, 3, 4};
}

/// The class that a cell is reserved for: tankers in front, rangers in the rear. 0 is any.
constexpr int heroClassAt(int cell) { return cell >= 1 && cell <= 3 ? 1 : cell >= 7 && cell <= 9 ? 3 : 0; }

namespace DB::Struct::Hero {

/// A hero as lists and editors show it, with its place in one mode's party.
struct FormationData {
    int HeroId = 0;  ///< 0 at an empty place
    int ActiveState = HeroState::NotOwned;
    int PositionId = 0;
    int SupportSlot = 0;
    int Quantity = 0;
    int StoneQuantity = 0;
    int Sorting = 0;
    int HeroClass = 0;
    int Lv = 0;
    int Grade = 0;
    int ELType = 0;
    std::string Icon;
    std::string StoneIcon;
    FloatsInteger BattlePower;
    bool UpgradeReady = false;
};

}  // namespace DB::Struct::Hero
