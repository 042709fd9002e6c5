#pragma once

#include "debug/test_scene/TestKit.h"

/// The tools of the stage test beside its bench for figures. Each adds its buttons, and what they act on.
namespace testkit {

void addTouchGrid(Buttons& buttons);   ///< cells that a tap toggles, or a drag after a long press
void addGallery(Buttons& buttons);     ///< the standard button in its shapes, with controls for its arrangement
void addTextChecks(Buttons& buttons);  ///< fill patterns in all languages; one that doesn't fit its values is logged

}  // namespace testkit
