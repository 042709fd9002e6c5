#pragma once

#include "tools/picturec/Brush.h"

/// Draws a picture of the recipe's kind. Throws for an unknown one.
void drawKind(Brush& brush, const Recipe& recipe);
