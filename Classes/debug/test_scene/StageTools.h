#pragma once

#include "debug/test_scene/TestKit.h"

/// The stage test's other tools. Each adds its buttons and what they control.
namespace testkit {

void addTouchGrid(Buttons& buttons);   ///< cells toggled by a tap, or by dragging after a long press
void addGallery(Buttons& buttons);     ///< the standard button in its shapes, with controls for its arrangement
void addTextChecks(Buttons& buttons);  ///< fills text patterns in all languages; logs those that don't fit their values

}  // namespace testkit
