#pragma once

#include <string>

/// The looks of the standard button. Yellow, green and gray come in every shape: `ButtonLook::Green + ButtonLook::Small`.
namespace ButtonLook {

constexpr int Empty = 1;
constexpr int Blank = 2;
constexpr int Yellow = 101;
constexpr int Green = 201;
constexpr int Gray = 301;

constexpr int Small = 1;
constexpr int Toggle = 2;
constexpr int ToggleDown = 3;
constexpr int Big = 4;
constexpr int Bigger = 5;
constexpr int Biggest = 6;
constexpr int Long = 7;
constexpr int Wide = 8;
constexpr int BiggestLong = 9;
constexpr int BigWide = 10;

constexpr int BiggestBrown = 407;
constexpr int Evolve = 501;
constexpr int EvolveOff = 503;
constexpr int LongEvolve = 504;
constexpr int WideEvolve = 505;
constexpr int BiggestEvolve = 507;
constexpr int Upgrade = 601;
constexpr int UpgradeOff = 603;
constexpr int WideUpgrade = 605;
constexpr int WideExtract = 609;

}  // namespace ButtonLook

/// The pictures of a look's three states, and the size of its caption.
struct TextureValue {
    static TextureValue find(int id);  ///< blank pictures for an unknown id

    std::string normal;
    std::string pressed;
    std::string disabled;
    int fontSize = 24;
};
