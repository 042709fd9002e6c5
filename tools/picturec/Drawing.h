#pragma once

#include "tools/picturec/Brush.h"
#include "tools/picturec/Image.h"

// Pictures that a script of content/drawings draws. The recipe's arguments are the script, its function, and the words for that.

void useDrawings(const std::filesystem::path& folder);         ///< before any recipe is read
std::uint64_t fingerprintOfScript(const std::string& script);  ///< with all that it is made of

/// The script's origin is the middle of the box.
void drawing(Brush& brush, const Recipe& recipe, const Box& box);

/// What signs.lua draws for an emoji, as large as the box allows.
void drawSign(Brush& brush, const std::string& emoji, const Box& box);

/// A drawing on a picture just large enough for it. Places are the script's: y points up.
struct Cutout {
    Surface picture;
    double middleX = 0, middleY = 0;
    double jointX = 0, jointY = 0;  ///< where the script says that it turns
};
Cutout cutOut(const Recipe& recipe);
