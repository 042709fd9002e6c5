#pragma once

#include "tools/picturec/Brush.h"

// Landscapes. Each layer repeats seamlessly to both sides, so that it can scroll endlessly.
void sky(Brush& brush, const Recipe& recipe, const Box& box);
void mountains(Brush& brush, const Recipe& recipe, const Box& box);
void hills(Brush& brush, const Recipe& recipe, const Box& box);
void trees(Brush& brush, const Recipe& recipe, const Box& box);
void ground(Brush& brush, const Recipe& recipe, const Box& box);
void scene(Brush& brush, const Recipe& recipe, const Box& box);     ///< all layers in one picture
void backdrop(Brush& brush, const Recipe& recipe, const Box& box);  ///< dark leather behind menus
