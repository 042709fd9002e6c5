#pragma once

#include "tools/picturec/Brush.h"
#include "tools/picturec/Image.h"

// Pictures drawn by scripts in content/drawings. The recipe's arguments are the script, the function, and the function's arguments.

void useDrawings(const std::filesystem::path& folder);         ///< must be called before recipes are read
std::uint64_t fingerprintOfScript(const std::string& script);  ///< includes the scripts that it uses

/// The script's origin is in the middle of the box.
void drawing(Brush& brush, const Recipe& recipe, const Box& box);

/// The sign that signs.lua draws for an emoji, as large as the box allows.
void drawSign(Brush& brush, const std::string& emoji, const Box& box);

/// A drawing on a picture just large enough for it. Coordinates are those of the script: y points up.
struct Cutout {
    Surface picture;
    double middleX = 0, middleY = 0;
    double jointX = 0, jointY = 0;  ///< the joint, as set by the script
};
Cutout cutOut(const Recipe& recipe);
